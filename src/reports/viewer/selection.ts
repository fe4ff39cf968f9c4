import { platform } from '../../trelliskit/device/platform';
import type { MedicalRecordSelection } from '../../trelliskit/host';
import type { Service } from '../../trelliskit/service';
import { mayChoose } from '../rules';

type Chosen = Pick<MedicalRecordSelection[number], 'type' | 'visitDic'>;

/**
 * Sends the selected visits or reports to the form that requested them, whether that is one of our screens or the
 * host's.
 */
export function sendSelection({ launch, host }: Service, chosen: readonly Chosen[], sourceModule = '') {
  // Our own form ("1") uses the current app's code; the host passes `appName` when it opens the list.
  const appName = sourceModule === '1' ? launch.app : launch.appName;
  const selection = chosen.map(item => ({ ...item, appName }));
  host.emit('接收病历', selection);
  if (platform === 'android' && ['3', '4'].includes(sourceModule)) {
    host.app?.closeScreen?.();
    host.send('consultCallback', selection);
  } else
    host.modules.LookMedicalReportViewController?.operateNative(
      'sendMedicalReport',
      JSON.stringify(selection),
    );
}

/**
 * Returns whether a page lets the user select records. `sourceModule` "2" means that the patient is only viewing them.
 */
export const isChoosing = (service: Service, sourceModule = '', page?: string) =>
  !['', '2'].includes(sourceModule) && mayChoose(service, page);
