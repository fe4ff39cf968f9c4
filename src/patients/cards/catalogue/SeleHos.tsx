import { StackActions, useNavigation } from '@react-navigation/native';
import Check from 'lucide-react-native/icons/check';
import Hospital from 'lucide-react-native/icons/hospital';
import { Image, StyleSheet, View } from 'react-native';
import { useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { Card, ScrollPage, Tag } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors, usePalette } from '../../../trelliskit/views/theme';
import type { HospitalInfo } from '../cardHospitals';
import { hospitalStore } from './hospitalStore';

/** Lists the edition's hospitals. Choosing one returns to the card catalogue with that hospital's card types. */
export function SeleHos({ route }: ScreenProps<'SeleHos'>) {
  const { hospitals } = hospitalStore.use();
  const navigation = useNavigation();
  useHeader({ title: '选择医院' });
  const selectHospital = ({ hospitalNo }: HospitalInfo) =>
    navigation.dispatch(StackActions.popTo('CardList', { hospitalNo }, { merge: true }));
  return (
    <ScrollPage>
      {hospitals?.map(hospital => (
        <HospitalRow
          key={hospital.hospitalNo}
          hospital={hospital}
          selected={hospital.hospitalNo === route.params.hospitalNo}
          onSelect={() => selectHospital(hospital)}
        />
      ))}
    </ScrollPage>
  );
}

interface HospitalRowProps {
  hospital: HospitalInfo;
  selected: boolean;
  onSelect(): void;
}

function HospitalRow({ hospital, selected, onSelect }: HospitalRowProps) {
  const { primary, tint } = usePalette();
  const { hospitalName, hospitalIcon, isOpenService } = hospital;
  const isUnavailable = isOpenService !== '1';
  return (
    <Pressable
      onPress={onSelect}
      disabled={isUnavailable}
      accessibilityRole="radio"
      accessibilityState={{ checked: selected, disabled: isUnavailable }}
    >
      <Card style={styles.row}>
        {hospitalIcon ? (
          <Image source={{ uri: hospitalIcon }} style={styles.icon} />
        ) : (
          <View style={[styles.icon, { backgroundColor: tint }]}>
            <Hospital size={22} color={primary} strokeWidth={1.8} />
          </View>
        )}
        <Text style={[styles.name, isUnavailable && styles.unavailableName]}>{hospitalName}</Text>
        {isUnavailable && <Tag text="未开启" />}
        {selected && <Check size={20} color={primary} />}
      </Card>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  icon: { width: 40, height: 40, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
  name: { flex: 1, fontSize: 16, lineHeight: 22 },
  unavailableName: { color: colors.hint },
});
