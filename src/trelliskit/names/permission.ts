import { explainPermission } from '../overlay/permission';
import type { Service } from '../service';

export const Permission = {
  checkCamera: (service: Service, kind: '相机' | '相册') =>
    explainPermission(service, kind === '相机' ? 'camera' : 'album'),
};
