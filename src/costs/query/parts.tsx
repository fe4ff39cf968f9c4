import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatPrice } from '../../trelliskit/rules/money';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { Card, FooterNote, Tag } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import type { CostDetailParams } from './records';

export const visitTypeText = (visitType: string) => (visitType === INPATIENT ? '住院' : '门诊');

export const CostDisclaimer = () => <FooterNote>此费用数据仅供参考，请以医院实际费用为准</FooterNote>;

interface TotalCardProps {
  /** Content shown above the amount. */
  children?: ReactNode;
  label: string;
  amount: ReactNode;
  /** Details, each shown with its label above its value. Details with an empty value are omitted. */
  facts: readonly (readonly [label: string, value: string | undefined])[];
}

export const TotalCard = ({ children, label, amount, facts }: TotalCardProps) => (
  <Card>
    {children}
    <View style={styles.total}>
      <Text style={styles.label}>{label}</Text>
      {amount}
    </View>
    {facts.some(([, value]) => value) && (
      <View style={styles.facts}>
        {facts.map(
          ([factLabel, value]) =>
            !!value && (
              <View key={factLabel} style={styles.fact}>
                <Text style={styles.factLabel}>{factLabel}</Text>
                <Text style={styles.factValue}>{value}</Text>
              </View>
            ),
        )}
      </View>
    )}
  </Card>
);

interface VisitCardProps extends CostDetailParams {
  hasNoCosts?: boolean;
}

export function VisitCard({ dataTitle: query, rowData: visit, hasNoCosts }: VisitCardProps) {
  const { primary } = usePalette();
  const { patientId, visitDate, totalCosts } = visit;
  const visitType = hasNoCosts ? visit.visitType : query.visitType;
  const isInpatient = visitType === INPATIENT;
  return (
    <TotalCard
      label="费用总计"
      amount={
        hasNoCosts ? (
          <Text style={styles.noCostsText}>暂无</Text>
        ) : (
          <Text style={[styles.amount, { color: primary }]}>{formatPrice(totalCosts)}</Text>
        )
      }
      facts={[
        ['患者ID', patientId],
        [hasNoCosts || isInpatient ? '入院日期' : '结算日期', visitDate],
      ]}
    >
      <View style={styles.person}>
        <Text style={styles.name}>{query.name}</Text>
        <Tag text={visitTypeText(visitType)} color={isInpatient ? 'orange' : 'blue'} />
      </View>
    </TotalCard>
  );
}

const styles = StyleSheet.create({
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
  label: { color: colors.secondaryText },
  amount: { marginLeft: 'auto', fontSize: 30, lineHeight: 40, fontWeight: '600' },
  noCostsText: { fontSize: 18, lineHeight: 40, color: colors.tertiaryText },
  facts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 12,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  fact: { flexGrow: 1, flexBasis: '40%', gap: 2 },
  factLabel: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
  factValue: { fontSize: 15, lineHeight: 22 },
});
