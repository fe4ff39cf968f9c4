import { platform } from '../../trelliskit/device/platform';
import type { MedicalRecordSelection } from '../../trelliskit/host';
import type { Service } from '../../trelliskit/service';
import { mayChoose } from '../rules';

type Chosen = Pick<MedicalRecordSelection[number], 'type' | 'visitDic'>;

/** Gives chosen visits or reports to the form that asked for them, in the system or in the host. */
export function sendSelection({ launch, host }: Service, chosen: readonly Chosen[], sourceModule = '') {
  // Our own form ("1") asks in the name of the app that it runs in; a host names one when it opens the list.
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

/** Whether a page shows records to be chosen; "2" is a patient who only looks at them. */
export const isChoosing = (service: Service, sourceModule = '', page?: string) =>
  !['', '2'].includes(sourceModule) && mayChoose(service, page);
