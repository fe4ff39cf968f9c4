import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { reportOperations, reportTitleOf } from '../../reports';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { type Fields, recordParser, textOf } from '../../trelliskit/rules/json';
import { visitDateText, visitPeriodText, visitTypeLabelOf } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card } from '../../trelliskit/views';
import { SummaryCard } from '../../trelliskit/views/facts';
import { LinkRow } from '../../trelliskit/views/linkRow';
import { Pills } from '../../trelliskit/views/tabs';
import { documentKindsOf, parseVisit, type VisitSummary } from '../visit';
import { Invitations } from './Invitations';

const parseDocument = recordParser({ reportName: textOf, reportDateTime: textOf });

/** Shows a visit and its documents. */
export function VisitRecordPage({ route }: ScreenProps<'VisitRecord'>) {
  const { visit: rawVisit, showsInvitations = false } = route.params;
  useHeader({ title: '就诊详情' });
  if (!textOf(rawVisit.visitId)) return <EmptyView icon={FileText} title="暂无就诊记录" />;
  // Pass the visit back to the host as it came. Only an empty diagnosis is replaced by the text that this screen shows.
  const visitForHost =
    rawVisit.mainDiagnosis === '' ? { ...rawVisit, mainDiagnosis: '暂无诊断结果' } : rawVisit;
  return <VisitDocuments rawVisit={visitForHost} showsInvitations={showsInvitations} />;
}

function VisitDocuments({ rawVisit, showsInvitations }: { rawVisit: Fields; showsInvitations: boolean }) {
  const { call } = useService();
  const navigate = useNavigate();
  const visit = parseVisit(rawVisit);
  const { hospitalNo, patientId, visitId, visitType } = visit;
  const documentKinds = documentKindsOf(visit);
  const reportTypes = [undefined, ...documentKinds.map(({ reportTypeCode }) => reportTypeCode)];
  const [selectedTabs, setSelectedTabs] = useState([0]);
  const [selectedTab = 0] = selectedTabs;
  const reportType = reportTypes[selectedTab];
  const selectTab = (index: number) => {
    const newType = reportTypes[index];
    if (newType === reportType) return;
    // The "all" tab and the tabs of unrecognised kinds all lack a type, so they are selected together.
    setSelectedTabs(reportTypes.flatMap((type, tab) => (type === newType ? [tab] : [])));
  };
  const documentQuery = { hospitalNo, patientId, visitId, reportType, pageSize: '20' };
  const documents = usePages(
    pageNum => {
      const fields = { ...documentQuery, pageNum, visitTypes: visitType ? [visitType] : [] };
      return call(reportOperations.Getqueryvisitdocindexpage, fields, { parse: pageParser(parseDocument) });
    },
    [reportType],
    { firstPageNumber: 0, minRowsForNextPage: 19 },
  );
  // Reload after a rating, so that the report viewer doesn't offer to rate the same document again.
  useHostEvent('reportVoteSuccess', documents.reloadSilently);
  const { rows: records, total } = documents;
  const openReport = (index: number) =>
    navigate('Scanreport', { records, index, total, query: { ...documentQuery, pageNum: '1' } });

  return (
    <PageList
      pages={documents}
      header={
        <View style={styles.header}>
          <SummaryCard facts={factsOf(visit)}>
            {showsInvitations && (
              <Invitations visit={visit} rawVisit={rawVisit} onFollowUpSubmitted={documents.reload} />
            )}
          </SummaryCard>
          {documentKinds.length > 0 && (
            <Pills
              labels={['全部', ...documentKinds.map(({ label }) => label)]}
              selectedIndex={selectedTab}
              allSelectedIndexes={selectedTabs}
              onSelect={selectTab}
            />
          )}
        </View>
      }
      renderRow={(document, index) => (
        <Card onPress={() => openReport(index)}>
          <LinkRow
            icon={FileText}
            name={reportTitleOf(document)}
            note={visitDateText(document.reportDateTime)}
          />
        </Card>
      )}
      emptyView={<EmptyView icon={FileText} title="暂无报告" />}
    />
  );
}

const factsOf = (visit: VisitSummary) =>
  [
    ['就诊类型', visitTypeLabelOf(visit.visitType, '急诊')],
    ['就诊日期', visitPeriodText(visit)],
    ['就诊医院', visit.hospitalName],
    ['就诊医生', [visit.doctorName || '暂无医生', visit.visitDept].filter(Boolean).join('/')],
    ['诊断结果', visit.mainDiagnosis, true],
  ] as const;

const styles = StyleSheet.create({ header: { gap: 8 } });
