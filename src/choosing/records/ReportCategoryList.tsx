import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import FileText from 'lucide-react-native/icons/file-text';
import { type ReactElement, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage, Tag } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { loadReportTypes, type ReportTypeGroup } from './reportTypes';

interface ReportCategoryListProps {
  title: string;
  pid: string;
  sourceModule: string;
  /** The visit type to filter by. Empty means all visit types. */
  visitType?: string;
  head: ReactElement;
}

/** Lists a patient's report types and their subcategories, with the number of documents in each. */
export function ReportCategoryList({ title, visitType, head, ...asked }: ReportCategoryListProps) {
  const service = useService();
  useHeader({ title });
  const navigate = useNavigate();
  const visitTypes = visitType ? [visitType] : [];
  const types = useLoad(
    () =>
      loadReportTypes(service, asked.pid, {
        dataSource: '1',
        ...(visitType !== undefined && { visitTypes }),
      }),
    [asked.pid, visitType],
  );
  return (
    <ScrollPage load={types}>
      {head}
      <Loaded load={types} empty={<EmptyView icon={FileText} />}>
        {groups =>
          groups.map(group => (
            <TypeCard
              key={group.reportType}
              group={group}
              read={reportClass => navigate('ReportClassPage', { ...asked, group, reportClass, visitTypes })}
            />
          ))
        }
      </Loaded>
    </ScrollPage>
  );
}

interface TypeCardProps {
  group: ReportTypeGroup;
  read(reportClass?: string): void;
}

/**
 * A card for one report type. If the type has subcategories (`reportClasses`), a tap shows or hides them. Otherwise, a
 * tap opens the type's documents.
 */
function TypeCard({ group, read }: TypeCardProps) {
  const { reportTypeName, reportTypeCount, reportClasses } = group;
  const [isFolded, fold] = useState(group.fold);
  const folds = reportClasses.length > 0;
  const Arrow = folds ? (isFolded ? ChevronDown : ChevronUp) : ChevronRight;
  return (
    <Card style={styles.card}>
      <Pressable
        style={styles.row}
        onPress={() => (folds ? fold(!isFolded) : read())}
        accessibilityRole="button"
        accessibilityState={folds ? { expanded: !isFolded } : undefined}
      >
        <Text style={[styles.name, styles.type]}>{reportTypeName}</Text>
        <Tag text={reportTypeCount} color="blue" />
        <Arrow size={18} color={colors.arrow} />
      </Pressable>
      {!isFolded &&
        reportClasses.map(({ reportClass, reportClassCount }) => (
          <Pressable
            key={reportClass}
            style={[styles.row, styles.class]}
            onPress={() => read(reportClass)}
            accessibilityRole="button"
          >
            <Text style={styles.name}>{reportClass}</Text>
            <Tag text={reportClassCount} color="blue" />
            <ChevronRight size={18} color={colors.arrow} />
          </Pressable>
        ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 4 },
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 10 },
  class: { marginLeft: 16, borderTopWidth: 1, borderColor: colors.line },
  name: { flex: 1, fontSize: 16, lineHeight: 23 },
  type: { fontWeight: '600' },
});
