import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { MedicineGuide } from '../../visits';

export function SpecialDrugDetail({ route }: ScreenProps<'SpecialDrugDetail'>) {
  useHeader({ title: '用药指导使用说明' });
  return <MedicineGuide guide={route.params.listItem} />;
}
