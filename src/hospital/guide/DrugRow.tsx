import Pill from 'lucide-react-native/icons/pill';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { LinkRow } from '../../trelliskit/views/linkRow';
import { Pressable } from '../../trelliskit/views/pressable';
import type { SpecialDrug } from './drug';

/** A list row for a medicine. Pressing the row opens the medicine's guide. */
export function DrugRow({ drug }: { drug: SpecialDrug }) {
  const navigate = useNavigate();
  return (
    <Pressable onPress={() => navigate('SpecialDrugDetail', { listItem: drug })} accessibilityRole="button">
      <LinkRow icon={Pill} name={drug.drugName} hasRoundIcon />
    </Pressable>
  );
}
