import { platform } from '../../trelliskit/device/platform';
import type { MedicalRecordSelection } from '../../trelliskit/host';
import type { Service } from '../../trelliskit/service';
import { mayChoose } from '../rules';

type Chosen = Pick<MedicalRecordSelection[number], 'type' | 'visitDic'>;

/**
 * Sends the selected visits or reports to the form that requested them. The form is either in this app or in the host.
 */
export function sendSelection({ launch, host }: Service, chosen: readonly Chosen[], sourceModule = '') {
  // The value sent as `appName` depends on where the requesting form is. A form in this app (`sourceModule` "1") gets
  // the edition's code, `launch.app`. A form in the host gets `launch.appName`.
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
 * Returns whether a page lets the user select records. `sourceModule` identifies the form that asked for the records.
 * If `sourceModule` is empty or "2", the records are for viewing only. Otherwise, `mayChoose` decides.
 */
export const isChoosing = (service: Service, sourceModule = '', page?: string) =>
  !['', '2'].includes(sourceModule) && mayChoose(service, page);
