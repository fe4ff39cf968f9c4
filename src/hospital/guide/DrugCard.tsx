import Pill from 'lucide-react-native/icons/pill';
import { useOpen } from '../../trelliskit/screens/navigation';
import { Card } from '../../trelliskit/views';
import { Entry } from '../../trelliskit/views/entry';
import type { SpecialDrug } from './drug';

/** A medicine, which opens its sheet of guidance. */
export function DrugCard({ drug }: { drug: SpecialDrug }) {
  const open = useOpen();
  return (
    <Card press={() => open('SpecialDrugDetail', { listItem: drug })}>
      <Entry icon={Pill} name={drug.drugName} />
    </Card>
  );
}
