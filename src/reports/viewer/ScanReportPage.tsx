import { StyleSheet, View } from 'react-native';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useBottomInset } from '../../trelliskit/views';
import { hasToolBar } from '../rules';
import { NoReports } from './NoReports';
import { Pager } from './Pager';
import { ReportPlaceholder, ReportView, useReport } from './ReportView';
import { BottomToolBar } from './toolBar/BottomToolBar';
import { useReportHeader } from './useReportHeader';
import { useReportList } from './useReportList';
import { useToolBarActions } from './useToolBarActions';
import { isPhysicalExam } from './viewerParams';

/** The report viewer: shows one report at a time, with swiping between reports. */
export function ScanReportPage({ route: { params } }: ScreenProps<'Scanreport' | 'ScanReport'>) {
  const service = useService();
  const bottomInset = useBottomInset();
  const list = useReportList(params);
  const { records, index, total, currentRecord, moveBy } = list;
  const report = useReport(currentRecord);
  const { buttons, runAction } = useToolBarActions(currentRecord, report.data, params.sourceModule);
  useReportHeader(list, report.data, params);

  const showsToolBar = records.length > 0 && hasToolBar(service);
  const hasNoReport = !currentRecord && (list.failure || list.isEmpty);
  const placeholder = hasNoReport ? (
    <NoReports list={list} isPhysicalExam={isPhysicalExam(params)} />
  ) : (
    <ReportPlaceholder record={currentRecord} loading />
  );
  return (
    <View style={[styles.screen, !showsToolBar && { paddingBottom: bottomInset }]}>
      <Pager
        pageIndex={index}
        onSwipe={moveBy}
        disableSwipe={total <= 1}
        previousPage={index > 0 && <ReportPlaceholder record={records[index - 1]} />}
        nextPage={index < total - 1 && <ReportPlaceholder record={records[index + 1]} />}
      >
        <ReportView report={report} placeholder={placeholder} />
      </Pager>
      {showsToolBar && (
        <BottomToolBar
          position={{ index, total, onStep: moveBy }}
          buttons={currentRecord ? buttons : []}
          onPress={runAction}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
