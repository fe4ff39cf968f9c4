import { StyleSheet, View } from 'react-native';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { hasToolBar } from '../rules';
import { isExam } from './handOver';
import { NoReports } from './NoReports';
import { Pager } from './Pager';
import { ComingReport, ReportView, useReport } from './ReportView';
import { BottomToolBar } from './toolBar/BottomToolBar';
import { useActions } from './useActions';
import { useReportHeader } from './useReportHeader';
import { useReportList } from './useReportList';

/** The report viewer: shows one report at a time, with swiping between reports. */
export function ScanReportPage({ route: { params } }: ScreenProps<'Scanreport' | 'ScanReport'>) {
  const service = useService();
  const list = useReportList(params);
  const { records, index, total, record, turn } = list;
  const report = useReport(record);
  const { buttons, press } = useActions(record, report.data, params.sourceModule);
  useReportHeader(list, report.data, params);

  const missing = !record && (list.failure || list.isEmpty);
  const waiting = missing ? (
    <NoReports list={list} isExam={isExam(params)} />
  ) : (
    <ComingReport record={record} loading />
  );
  return (
    <View style={styles.screen}>
      <Pager
        page={index}
        turn={turn}
        fixed={total <= 1}
        before={index > 0 && <ComingReport record={records[index - 1]} />}
        after={index < total - 1 && <ComingReport record={records[index + 1]} />}
      >
        <ReportView report={report} waiting={waiting} />
      </Pager>
      {records.length > 0 && hasToolBar(service) && (
        <BottomToolBar place={{ index, total, turn }} buttons={record ? buttons : []} press={press} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
