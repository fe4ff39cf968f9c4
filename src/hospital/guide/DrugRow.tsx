import Pill from 'lucide-react-native/icons/pill';
import { Pressable, StyleSheet } from 'react-native';
import { useOpen } from '../../trelliskit/screens/navigation';
import { Entry } from '../../trelliskit/views/entry';
import type { SpecialDrug } from './drug';

/** A medicine, which opens its sheet of guidance. */
export function DrugRow({ drug }: { drug: SpecialDrug }) {
  const open = useOpen();
  return (
    <Pressable
      style={({ pressed }) => pressed && styles.pressed}
      onPress={() => open('SpecialDrugDetail', { listItem: drug })}
      accessibilityRole="button"
    >
      <Entry icon={Pill} name={drug.drugName} round />
    </Pressable>
  );
}

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });
