import { useState } from 'react';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { useService } from '../../trelliskit/service';
import type { ReportRecord } from './record';

/**
 * Asks the user to rate the doctors of an examination, and remembers which reports the user has rated or declined to
 * rate. `listedRecord` is the current report's entry in the report list. `record` is the record that the host receives.
 */
export function useDoctorRating(listedRecord: ReportRecord, record: ReportRecord) {
  const { host, showDialog } = useService();
  const [answeredRecords, setAnsweredRecords] = useState<readonly ReportRecord[]>([]);
  const markAsAnswered = () => setAnsweredRecords([...answeredRecords, listedRecord]);
  useHostEvent('reportVoteSuccess', markAsAnswered);

  const askForDoctorRating = async () => {
    const buttonIndex = await showDialog({
      text: '请对给您做检查的医生进行评价',
      buttons: ['不评价', '评价'],
    });
    if (buttonIndex === 1) host.send('Evaluate', { RnPage: 'reportRecord', parmas: record });
    if (buttonIndex !== 0) return;
    host.send('Evaluate', { RnPage: 'notEvaluate', parmas: record });
    markAsAnswered();
  };
  return { hasRatedOrDeclined: answeredRecords.includes(listedRecord), askForDoctorRating };
}
