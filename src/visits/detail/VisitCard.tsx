import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '../../trelliskit/views/text';
import { themedStyles } from '../../trelliskit/views/theme';
import { dayOfVisit, INPATIENT, type VisitSummary } from '../visit';

const types: Record<string, string> = { 0: '门诊', 1: '住院', 2: '体检' };

/** When a visit was; a stay until its last day. */
export function visitDays({ visitType, startDateTime, endDateTime }: VisitSummary): string {
  const start = dayOfVisit(startDateTime);
  return visitType === INPATIENT && endDateTime ? `${start}-${dayOfVisit(endDateTime)}` : start;
}

interface VisitCardProps {
  visit: VisitSummary;
  /** Invitations. */
  children?: ReactNode;
}

/** What is known of a visit. */
export function VisitCard({ visit, children }: VisitCardProps) {
  const themed = useCardStyles();
  const { visitType, hospitalName, doctorName, visitDept, mainDiagnosis } = visit;
  const facts = [
    ['就诊类型', types[visitType] ?? '急诊'],
    ['就诊日期', visitDays(visit)],
    ['就诊医院', hospitalName],
    ['就诊医生', [doctorName || '暂无医生', visitDept].filter(Boolean).join('/')],
  ];
  return (
    <View style={themed.card}>
      <View style={themed.facts}>
        {facts.map(([label, value]) => (
          <View key={label} style={themed.fact}>
            <Text style={themed.label}>{label}</Text>
            <Text style={themed.value}>{value}</Text>
          </View>
        ))}
        <View style={themed.fact}>
          <Text style={themed.label}>诊断结果</Text>
          <Text style={[themed.value, themed.diagnosis]}>{mainDiagnosis}</Text>
        </View>
      </View>
      {children}
    </View>
  );
}

const useCardStyles = themedStyles(({ ink }) => ({
  card: { borderRadius: 12, padding: 8, backgroundColor: ink },
  facts: { paddingVertical: 8, paddingHorizontal: 8, gap: 6 },
  fact: { flexDirection: 'row', gap: 12 },
  label: { width: 62, fontSize: 15, lineHeight: 22, color: '#FFFFFF' },
  value: { flex: 1, fontSize: 15, lineHeight: 22, color: '#FFFFFF' },
  diagnosis: { fontSize: 17, fontWeight: '600' },
}));
