import { hasPermission } from '../device/permissions';
import { ask } from '../overlay';

export const Permission = {
  /** Explains why the camera or the album is needed where it can't be used yet; the system itself asks later. */
  async checkCamera(kind: '相机' | '相册'): Promise<boolean> {
    if (await hasPermission(kind === '相机' ? 'camera' : 'album').catch(() => false)) return true;
    const pressed = await ask({
      title: '申请相机/相册读取权限',
      text: '为了保证能您正常上传和发送图片，需要申请相机/相册读取权限。',
      buttons: ['取消', '授权'],
    });
    return pressed === 1;
  },
};
