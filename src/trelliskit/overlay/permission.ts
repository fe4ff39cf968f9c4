import { hasPermission } from '../device/permissions';
import { deviceOS } from '../device/platform';
import type { Service } from '../service';

/**
 * On Android, shows a dialog that explains why the app needs camera or album access, unless access is already granted.
 * Returns false if the user doesn't agree. On iOS, returns true without a dialog, because iOS itself asks the user on
 * first use. Does not trigger the system's permission prompt.
 */
export async function explainPermission(
  { showDialog }: Service,
  source: 'camera' | 'album',
): Promise<boolean> {
  if (await hasPermission(source).catch(() => false)) return true;
  const buttonIndex = await showDialog({
    title: '申请相机/相册读取权限',
    text: '为了保证能您正常上传和发送图片，需要申请相机/相册读取权限。',
    buttons: ['取消', '授权'],
  });
  return buttonIndex === 1;
}

/** Shows a dialog that explains how to allow camera access in the system settings. */
export async function showPermissionHelp({ theme, showDialog }: Service) {
  const appName = theme.HospitalName || '医院';
  const settings = deviceOS === 'ios' ? 'iPhone的“设置-隐私-相机”' : `“设置-应用管理-${appName}-权限-相机”`;
  const text = `请在${settings}选项中，允许${appName}访问你的相机。`;
  await showDialog({ text, buttons: ['确定'] });
}
