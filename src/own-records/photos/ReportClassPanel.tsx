import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBottomInset } from '../../trelliskit/views';
import { Pills, WideTabs } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import type { ReportClassChoice } from '../record';
import { ReportClassTable, typeIndexOf } from './classes';

interface ReportClassPanelProps {
  title: string;
  /** Content shown at the right end of the title bar. */
  children: ReactNode;
  selected?: ReportClassChoice;
  onSelect(choice: ReportClassChoice): void;
}

/**
 * Shows a bottom panel for classifying a document. The user chooses a report type (such as examination), then a subtype
 * (such as CT).
 */
export function ReportClassPanel({ title, children, selected, onSelect }: ReportClassPanelProps) {
  const bottomInset = useBottomInset();
  const { primary } = usePalette();
  const selectedTypeIndex = typeIndexOf(selected);
  const [shownTypeIndex, setShownTypeIndex] = useState(selectedTypeIndex);
  const { reportType = '', reportClasses = [] } = ReportClassTable[shownTypeIndex] ?? {};
  const selectedClassIndex =
    shownTypeIndex === selectedTypeIndex && selected ? reportClasses.indexOf(selected.reportClass) : -1;
  return (
    <View>
      <View style={[styles.bar, { backgroundColor: primary }]}>
        <Text style={styles.title}>{title}</Text>
        {children}
      </View>
      <View style={[styles.panel, { paddingBottom: 12 + bottomInset }]}>
        <WideTabs
          labels={ReportClassTable.map(({ reportTypeName }) => reportTypeName)}
          selectedIndex={shownTypeIndex}
          onSelect={setShownTypeIndex}
        />
        <View style={styles.classes}>
          <Pills
            key={shownTypeIndex}
            outlined
            labels={reportClasses}
            selectedIndex={selectedClassIndex}
            onSelect={index => onSelect({ reportClass: reportClasses[index] ?? '', reportType })}
          />
          <Text style={styles.hint}>{'【X光】检查可以选择DR类型；\n【核磁共振】检查可以选择MR类型；'}</Text>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    borderTopLeftRadius: 14,
    borderTopRightRadius: 14,
  },
  panel: { backgroundColor: colors.card },
  title: { flex: 1, fontSize: 17, fontWeight: '600', color: '#FFFFFF' },
  classes: { paddingHorizontal: 16, paddingTop: 8, gap: 8 },
  hint: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
});
