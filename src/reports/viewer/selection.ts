import { platform } from '../../trelliskit/device/platform';
import { host, type MedicalRecordSelection } from '../../trelliskit/host';
import { isEdition, launchText, variables } from '../../trelliskit/session';

type Chosen = Pick<MedicalRecordSelection[number], 'type' | 'visitDic'>;

/** Gives chosen visits or reports to the form that asked for them, in the system or in the host. */
export function sendSelection(chosen: readonly Chosen[], sourceModule = launchText('sourceModule')) {
  const selection = chosen.map(item => ({ ...item, appName: variables.appName }));
  host.emit('接收病历', selection);
  if (platform === 'android' && sourceModule === '3') {
    host.app?.closeScreen?.();
    host.send('consultCallback', selection);
  } else
    host.modules.LookMedicalReportViewController?.operateNative(
      'sendMedicalReport',
      JSON.stringify(selection),
    );
}

/** Whether records are shown to be chosen. Staff only look at them, and "2" is a patient who does too. */
export const isChoosing = (sourceModule = launchText('sourceModule')) =>
  !['', '2'].includes(sourceModule) &&
  launchText('app') !== '3' &&
  !isEdition(
    ...(['TEPOM', 'RILOM_DOCTOR', 'RILOM_NURSE', 'MEKAL_DOCTOR', 'RUVEM_DOCTOR'] as const),
    ...(['NOPIM_Doctor', 'NOVAL_Doctor'] as const),
  );
