import { MedicineUsage } from '../../medicines';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { launchText } from '../../trelliskit/session';
import { titlesGuides } from '../rules';

/** How to take a medicine that was taken home. */
export function UsageDetailPage({ route }: ScreenProps<'UsageDetailPage'>) {
  const { item, stay } = route.params;
  const { drugCode, outpatientFlag, usageQuantity, pharmacyWayName, ...drug } = item;
  const open = useOpen();
  useHeader({ title: '用药详情' });
  return (
    <MedicineUsage
      asked={{
        hospitalNo: launchText('hospitalNo'),
        drugCode,
        outpatientFlag: outpatientFlag || '5',
        // The platform knows stays by these two only where the host hands them over.
        patientId: stay.reportNo && stay.patientId,
        reportNo: stay.reportNo,
      }}
      prescribed={{ ...drug, usage: usageQuantity, relMedicationTime: pharmacyWayName }}
      titled={titlesGuides()}
      without="medicationTime"
      openGuide={html => open('UsageDiscription', { html })}
    />
  );
}
