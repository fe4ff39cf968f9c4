import FileText from 'lucide-react-native/icons/file-text';
import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { reportTitleOf } from '../../reports';
import { recordParser, textOf } from '../../trelliskit/rules/json';
import { visitDateText } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { LinkRow } from '../../trelliskit/views/linkRow';
import { Pills } from '../../trelliskit/views/tabs';
import { browseEndpointOf } from '../operations';
import type { DocumentsOfTypeParams } from './reportTypes';
import { warnIfExamUnsupported } from './selectableRecord';

const parseDocument = recordParser({
  reportType: textOf,
  reportName: textOf,
  reportClass: textOf,
  visitDateTime: textOf,
});

interface DocumentsProps extends DocumentsOfTypeParams {
  /** An element shown at the top of the list, above the filter buttons. */
  header?: ReactElement;
}

/** Lists the documents of one report type. The user can filter them by subtype (`reportClass`). */
export function Documents({
  group,
  visitTypes,
  pid,
  sourceModule,
  header,
  ...initialFilter
}: DocumentsProps) {
  const { service, launch, call } = useService();
  const navigate = useNavigate();
  const subtypes = group.reportClasses.map(({ reportClass }) => reportClass);
  const [selectedIndex, setSelectedIndex] = useState(() =>
    Math.max(0, subtypes.indexOf(initialFilter.reportClass ?? '')),
  );
  const reportClass = subtypes[selectedIndex];
  const documents = usePages(
    pageNum => {
      const { userId, app, appName = app } = launch;
      const reportTypes = [group.reportType];
      const fields = {
        pageNum,
        pageSize: 50,
        app: appName,
        pid,
        userId,
        reportTypes,
        reportClass,
        visitTypes,
      };
      return call(browseEndpointOf(service, 'Querydocindexpage'), fields, {
        parse: pageParser(parseDocument),
      });
    },
    [reportClass],
  );
  const { rows: records = [] } = documents;
  const openDocument = (index: number) => {
    if (!warnIfExamUnsupported(service, records[index]?.reportType === '7'))
      navigate('Scanreport', { records, index, sourceModule });
  };
  return (
    <PageList
      pages={documents}
      header={
        <View style={styles.header}>
          {header}
          {subtypes.length > 1 && (
            <Pills labels={subtypes} selectedIndex={selectedIndex} onSelect={setSelectedIndex} />
          )}
        </View>
      }
      renderRow={(document, index) => (
        <Card onPress={() => openDocument(index)}>
          <LinkRow
            icon={FileText}
            name={reportTitleOf(document)}
            note={visitDateText(document.visitDateTime)}
          />
        </Card>
      )}
    />
  );
}

export function ReportClassPage({ route }: ScreenProps<'ReportClassPage'>) {
  useHeader({ title: route.params.group.reportTypeName });
  return <Documents {...route.params} />;
}

const styles = StyleSheet.create({ header: { gap: 4 } });
