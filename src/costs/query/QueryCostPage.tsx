import BedDouble from 'lucide-react-native/icons/bed-double';
import Stethoscope from 'lucide-react-native/icons/stethoscope';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { usePalette } from '../../trelliskit/views/theme';
import { offersInpatientCosts } from '../rules';
import { getInitialPerson, hospitalNoOf } from './records';

const costTypes = [
  { visitType: INPATIENT, label: '住院费用', icon: BedDouble },
  { visitType: '0', label: '门诊费用', icon: Stethoscope },
] as const;

export function QueryCostPage() {
  const { service, toast } = useService();
  useHeader({ title: '选择费用类型' });
  const { primary, tint } = usePalette();
  const navigate = useNavigate();
  const [costListParams] = useState(() => ({
    hospitalNo: hospitalNoOf(service),
    memberInfo: getInitialPerson(service),
  }));
  return (
    <View style={styles.page}>
      {costTypes.map(({ visitType, label, icon: Icon }) => (
        <Card
          key={visitType}
          style={styles.costType}
          onPress={() => {
            if (visitType === INPATIENT && !offersInpatientCosts(service)) toast('住院费用暂未开放');
            else navigate('CostListPage', { visitType, ...costListParams });
          }}
        >
          <View style={[styles.icon, { backgroundColor: tint }]}>
            <Icon size={40} color={primary} strokeWidth={1.6} />
          </View>
          <Text style={styles.label}>{label}</Text>
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingTop: 96 },
  costType: { flex: 1, alignItems: 'center', gap: 16, paddingVertical: 28 },
  icon: { width: 80, height: 80, borderRadius: 40, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: 17, fontWeight: '600' },
});
