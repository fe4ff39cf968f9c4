import { explainPermission } from '../photos/permission';

export const Permission = {
  checkCamera: (kind: '相机' | '相册') => explainPermission(kind === '相机' ? 'camera' : 'album'),
};
