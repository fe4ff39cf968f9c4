import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card, FootNote, Tag } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { type CostHandOver, INPATIENT } from './records';

export const kindOf = (visitType: string) => (visitType === INPATIENT ? '住院' : '门诊');

export const CostNote = () => <FootNote>此费用数据仅供参考，请以医院实际费用为准</FootNote>;

interface VisitCardProps extends CostHandOver {
  /** The visit has no costs. */
  none?: boolean;
}

/** Whose visit it is, when it was and what it cost in all. */
export function VisitCard({ dataTitle, rowData, none }: VisitCardProps) {
  const themed = useCardStyles();
  const { patientId, visitDate, totalCosts } = rowData;
  const visitType = none ? rowData.visitType : dataTitle.visitType;
  const inpatient = visitType === INPATIENT;
  return (
    <Card>
      <View style={styles.person}>
        <Text style={styles.name}>{dataTitle.name}</Text>
        <Tag text={kindOf(visitType)} color={inpatient ? 'orange' : 'blue'} />
      </View>
      <View style={styles.total}>
        <Text style={styles.label}>费用总计</Text>
        {none ? <Text style={styles.none}>暂无</Text> : <Text style={themed.total}>{`¥${totalCosts}`}</Text>}
      </View>
      <View style={styles.facts}>
        <SmallFact label="患者ID">{patientId}</SmallFact>
        <SmallFact label={none || inpatient ? '入院日期' : '结算日期'}>{visitDate}</SmallFact>
      </View>
    </Card>
  );
}

/** A value under what it is called. */
export const SmallFact = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.fact}>
    <Text style={styles.factLabel}>{label}</Text>
    <Text style={styles.factValue}>{children}</Text>
  </View>
);

export const styles = StyleSheet.create({
  person: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, fontSize: 18, lineHeight: 26, fontWeight: '600' },
  total: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
    paddingTop: 6,
    paddingBottom: 10,
  },
  label: { color: colors.second },
  none: { fontSize: 18, lineHeight: 40, color: colors.third },
  facts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 12,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  fact: { flexGrow: 1, flexBasis: '40%', gap: 2 },
  factLabel: { fontSize: 13, lineHeight: 18, color: colors.third },
  factValue: { fontSize: 15, lineHeight: 22 },
});

const useCardStyles = themedStyles(({ ink }) => ({
  total: { marginLeft: 'auto', fontSize: 30, lineHeight: 40, fontWeight: '600', color: ink },
}));
