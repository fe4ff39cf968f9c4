import { MedicineUsage } from '../../medicines';
import { textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { hasSectionList } from '../rules';
import { launchStayOf } from './records';

/** Shows how to take a discharge medicine. */
export function UsageDetailPage({ route }: ScreenProps<'UsageDetailPage'>) {
  const { service, launch, launchText } = useService();
  const { drugCode, outpatientFlag, usageQuantity, pharmacyWayName, ...drugDetails } = route.params.item;
  const { patientId, reportNo } = launchStayOf(launch);
  const navigate = useNavigate();
  useHeader({ title: '用药详情' });
  return (
    <MedicineUsage
      query={{
        hospitalNo: launchText('hospitalNo'),
        drugCode,
        outpatientFlag: outpatientFlag || '5',
        // `patientId` and `reportNo` come from the hospital stay that the host passed at launch. Both are empty if the
        // host passed no stay.
        patientId: textOf(patientId),
        reportNo: textOf(reportNo),
      }}
      prescriptionDetails={{ ...drugDetails, usage: usageQuantity, relMedicationTime: pharmacyWayName }}
      hasSectionList={hasSectionList(service)}
      hiddenSectionId="medicationTime"
      onOpenGuide={html => navigate('UsageDiscription', { html })}
    />
  );
}
