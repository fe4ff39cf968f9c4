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

interface ReportTypeListProps {
  title: string;
  pid?: string;
  sourceModule: string;
  /** The visit type to filter by. Empty means all visit types. */
  visitType?: string;
  header: ReactElement;
}

/** Lists a patient's report types and their subtypes, with the number of documents in each. */
export function ReportTypeList({ title, visitType, header, ...listParams }: ReportTypeListProps) {
  const service = useService();
  useHeader({ title });
  const navigate = useNavigate();
  const visitTypes = visitType ? [visitType] : [];
  const reportTypes = useLoad(
    () =>
      loadReportTypes(service, listParams.pid, {
        pageNum: '1',
        pageSize: '20',
        dataSource: '1',
        ...(visitType !== undefined && { visitTypes }),
      }),
    [listParams.pid, visitType],
  );
  return (
    <ScrollPage load={reportTypes}>
      {header}
      <Loaded load={reportTypes} emptyView={<EmptyView icon={FileText} />}>
        {groups =>
          groups.map(typeGroup => (
            <ReportTypeCard
              key={typeGroup.reportType}
              typeGroup={typeGroup}
              onOpen={reportClass =>
                navigate('ReportClassPage', { ...listParams, group: typeGroup, reportClass, visitTypes })
              }
            />
          ))
        }
      </Loaded>
    </ScrollPage>
  );
}

interface ReportTypeCardProps {
  typeGroup: ReportTypeGroup;
  onOpen(reportClass?: string): void;
}

/**
 * A card for one report type. If the type has subtypes (`reportClasses`), a tap shows or hides them. Otherwise, a tap
 * opens the type's documents.
 */
function ReportTypeCard({ typeGroup, onOpen }: ReportTypeCardProps) {
  const { reportTypeName, reportTypeCount, reportClasses } = typeGroup;
  const [isFolded, setIsFolded] = useState(typeGroup.fold);
  const isFoldable = reportClasses.length > 0;
  const FoldIcon = isFolded ? ChevronDown : ChevronUp;
  const ArrowIcon = isFoldable ? FoldIcon : ChevronRight;
  return (
    <Card style={styles.card}>
      <Pressable
        style={styles.row}
        onPress={isFoldable ? () => setIsFolded(!isFolded) : () => onOpen()}
        accessibilityRole="button"
        accessibilityState={isFoldable ? { expanded: !isFolded } : undefined}
      >
        <Text style={[styles.name, styles.typeName]}>{reportTypeName}</Text>
        <Tag text={reportTypeCount} color="blue" />
        <ArrowIcon size={18} color={colors.arrow} />
      </Pressable>
      {!isFolded &&
        reportClasses.map(({ reportClass, reportClassCount }) => (
          <Pressable
            key={reportClass}
            style={[styles.row, styles.subtype]}
            onPress={() => onOpen(reportClass)}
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
  subtype: { marginLeft: 16, borderTopWidth: 1, borderColor: colors.line },
  name: { flex: 1, fontSize: 16, lineHeight: 23 },
  typeName: { fontWeight: '600' },
});
