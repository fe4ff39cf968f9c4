import { MedicineGuideSections } from '../../medicines';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { colors } from '../../trelliskit/views/theme';

export function SpecialDrugDetail({ route }: ScreenProps<'SpecialDrugDetail'>) {
  useHeader({ title: '用药指导使用说明', background: colors.page });
  return <MedicineGuideSections guide={route.params.listItem} />;
}
