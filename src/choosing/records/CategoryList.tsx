import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { call } from '../../trelliskit/request';
import { eachOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { pageOf, useLoad, usePages } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { variables } from '../../trelliskit/session';
import { Card } from '../../trelliskit/views';
import { Entry } from '../../trelliskit/views/entry';
import { Pills } from '../../trelliskit/views/tabs';
import { dayOfVisit } from '../../visits';
import { browse } from '../operations';
import { refusesExam } from './choice';

const readTypes = eachOf(
  recordOf({
    reportType: textOf,
    reportTypeName: textOf,
    reportClasses: eachOf(recordOf({ reportClass: textOf })),
  }),
);
type ReportTypeGroup = ReturnType<typeof readTypes>[number];

const readDocument = recordOf({
  reportType: textOf,
  reportName: textOf,
  reportClass: textOf,
  visitDateTime: textOf,
});

interface CategoryListProps {
  title: string;
  pid: string;
  sourceModule: string;
}

/** A patient's documents by their type and class. */
export function CategoryList({ title, pid, sourceModule }: CategoryListProps) {
  useHeader({ title });
  const [chosen, choose] = useState(0);
  const types = useLoad(() => {
    const { appName: app, userId } = variables;
    const fields = { app, pid, userId, pageNum: 1, pageSize: 20 };
    return call(browse('Queryreporttypeview'), fields, { read: readTypes });
  }, [pid]);
  return (
    <Loaded load={types}>
      {groups => {
        const group = groups[chosen];
        if (!group) return <EmptyView icon={FileText} />;
        const head = (
          <Pills names={groups.map(({ reportTypeName }) => reportTypeName)} chosen={chosen} choose={choose} />
        );
        return <Documents key={chosen} group={group} pid={pid} sourceModule={sourceModule} head={head} />;
      }}
    </Loaded>
  );
}

interface DocumentsProps extends Omit<CategoryListProps, 'title'> {
  group: ReportTypeGroup;
  head: React.ReactElement;
}

function Documents({ group, pid, sourceModule, head }: DocumentsProps) {
  const open = useOpen();
  const [chosen, choose] = useState(0);
  const classes = group.reportClasses.map(({ reportClass }) => reportClass);
  const reportClass = classes[chosen];
  const documents = usePages(
    pageNum => {
      const { appName: app, userId } = variables;
      const fields = {
        pageNum,
        pageSize: 50,
        app,
        pid,
        userId,
        reportTypes: [group.reportType],
        reportClass,
      };
      return call(browse('Querydocindexpage'), fields, { read: pageOf(readDocument) });
    },
    [reportClass],
  );
  const { rows: records = [] } = documents;
  const read = (index: number) => {
    if (!refusesExam(records[index]?.reportType === '7'))
      open('Scanreport', { records, index, sourceModule });
  };
  return (
    <PageList
      pages={documents}
      head={
        <View style={styles.head}>
          {head}
          {classes.length > 1 && <Pills names={classes} chosen={chosen} choose={choose} />}
        </View>
      }
      row={({ reportName, reportClass: kind, visitDateTime }, index) => (
        <Card press={() => read(index)}>
          <Entry icon={FileText} name={reportName || kind} note={dayOfVisit(visitDateTime)} />
        </Card>
      )}
    />
  );
}

const styles = StyleSheet.create({ head: { gap: 4 } });
