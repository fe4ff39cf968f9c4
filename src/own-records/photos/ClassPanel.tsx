import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBottomRoom } from '../../trelliskit/views';
import { Pills, WideTabs } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { ReportClassChoice } from '../record';
import { ReportClassTable, typeIndexOf } from './classes';

interface ClassPanelProps {
  chosen?: ReportClassChoice;
  choose(choice: ReportClassChoice): void;
}

/** The types and classes of documents, within reach of a thumb. */
export function ClassPanel({ chosen, choose }: ClassPanelProps) {
  const room = useBottomRoom();
  const chosenType = typeIndexOf(chosen);
  const [type, showType] = useState(chosenType);
  const { reportType = '', reportClasses = [] } = ReportClassTable[type] ?? {};
  const marked = type === chosenType && chosen ? reportClasses.indexOf(chosen.reportClass) : -1;
  return (
    <View style={[styles.panel, { paddingBottom: 12 + room }]}>
      <WideTabs
        names={ReportClassTable.map(({ reportTypeName }) => reportTypeName)}
        chosen={type}
        choose={showType}
      />
      <View style={styles.classes}>
        <Pills
          key={type}
          outlined
          names={reportClasses}
          chosen={marked}
          choose={index => choose({ reportClass: reportClasses[index] ?? '', reportType })}
        />
        <Text style={styles.hint}>{'【X光】检查可以选择DR类型；\n【核磁共振】检查可以选择MR类型；'}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { backgroundColor: colors.card },
  classes: { paddingHorizontal: 16, paddingTop: 8, gap: 8 },
  hint: { fontSize: 13, lineHeight: 20, color: colors.third },
});
