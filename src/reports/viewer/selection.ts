import { deviceOS } from '../../trelliskit/device/platform';
import type { MedicalRecordSelection } from '../../trelliskit/host';
import type { Service } from '../../trelliskit/service';
import { allowsRecordSelection } from '../rules';

type SelectedItem = Pick<MedicalRecordSelection[number], 'type' | 'visitDic'>;

/**
 * Sends the selected visits or reports to the form that requested them. The form is either in this app or in the host.
 * If `isForHost` is false, only forms in this app receive the selection.
 */
export function sendSelection(
  { launch, host }: Service,
  selectedItems: readonly SelectedItem[],
  sourceModule = '',
  isForHost = true,
) {
  // `sourceModule` is "1" if the form is in this app. In that case, send the edition's code (`launch.app`) as
  // `appName`.
  const appName = sourceModule === '1' ? launch.app : launch.appName;
  const selection = selectedItems.map(item => ({ ...item, appName }));
  host.emit('接收病历', selection);
  if (!isForHost) return;
  if (deviceOS === 'android' && sourceModule === '3') {
    if (host.app?.closeScreen) host.app.closeScreen();
    else host.send('popView', '');
    host.send('consultCallback', selection);
  } else
    host.modules.LookMedicalReportViewController?.operateNative(
      'sendMedicalReport',
      JSON.stringify(selection),
    );
}

/**
 * Returns whether the user can select records on the screen `screenName`. `sourceModule` says what the records are
 * opened for:
 * - "" or "2": for viewing only.
 * - "1": for a form in this app.
 * - Any other code: for a form in the host.
 *
 * `allowsRecordSelection` also disables selection in most editions for staff.
 */
export const canSelectRecords = (service: Service, sourceModule = '', screenName?: string) =>
  !['', '2'].includes(sourceModule) && allowsRecordSelection(service, screenName);
