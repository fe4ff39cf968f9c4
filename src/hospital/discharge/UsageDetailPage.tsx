import { MedicineUsage } from '../../medicines';
import { textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { titlesGuides } from '../rules';
import { handedStay } from './records';

/** Shows how to take a discharge medicine. */
export function UsageDetailPage({ route }: ScreenProps<'UsageDetailPage'>) {
  const { service, launch } = useService();
  const { item, hospitalNo } = route.params;
  const { drugCode, outpatientFlag, usageQuantity, pharmacyWayName, ...drug } = item;
  const { patientId, reportNo } = handedStay(launch);
  const navigate = useNavigate();
  useHeader({ title: '用药详情' });
  return (
    <MedicineUsage
      asked={{
        hospitalNo,
        drugCode,
        outpatientFlag: outpatientFlag || '5',
        // `patientId` and `reportNo` come from the hospital stay that the host passed at launch. Both are empty if the
        // host passed no stay.
        patientId: textOf(patientId),
        reportNo: textOf(reportNo),
      }}
      prescribed={{ ...drug, usage: usageQuantity, relMedicationTime: pharmacyWayName }}
      titled={titlesGuides(service)}
      without="medicationTime"
      openGuide={html => navigate('UsageDiscription', { html })}
    />
  );
}
