import { useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { textOf } from '../../trelliskit/rules/json';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService, wasOpenedByPush } from '../../trelliskit/service';
import { getReportNameWithReportType } from '../pages';
import { canCopyRecord } from '../rules';
import type { LoadedReport } from './load-report';
import type { ReportRecord } from './record';
import { canSelectRecords, sendSelection } from './selection';
import type { ReportListState } from './useReportList';
import { isPhysicalExam, type ReportViewerParams } from './viewerParams';

export const reportTypeTitleOf = (reportType: unknown) =>
  getReportNameWithReportType(textOf(reportType) || '-1');

/** Returns the report type to show in the header. Until the list has loaded, this is the requested type. */
function displayedTypeOf(record: ReportRecord | undefined, params: ReportViewerParams): unknown {
  if (record) return record.reportType;
  return isPhysicalExam(params) ? '7' : params.query?.reportType;
}

/**
 * Sets the report viewer's header: the current report's type and name, and an optional button. The button either passes
 * the report to `copyFCallBack` and closes the viewer, or sends the report to the form that requested it.
 */
export function useReportHeader(
  { records, currentRecord }: ReportListState,
  loadedReport: LoadedReport | undefined,
  params: ReportViewerParams,
) {
  const { service, launchText, toast } = useService();
  const { sourceModule, copyFCallBack } = params;
  const navigation = useNavigation();
  const closeScreen = useCloseScreen();
  const copyRecord = () => {
    copyFCallBack?.(loadedReport?.reportFields);
    if (!closeScreen()) closeOrReturnToPush(service);
  };
  const sentReport = useRef<LoadedReport>(undefined);
  const confirmSelection = () => {
    if (!loadedReport) return toast('报告尚未加载');
    if (!loadedReport.record.hospitalNo) return toast('该报告缺少医院信息，请选择其他报告');
    if (sentReport.current === loadedReport) return;
    sentReport.current = loadedReport;
    sendSelection(service, [{ type: 'reportRecord', visitDic: loadedReport.record }], sourceModule);
  };
  const getRightButton = (): [text: string, onPress: () => void] | undefined => {
    if (canCopyRecord(records[0])) return ['复制此病历', copyRecord];
    return canSelectRecords(service, sourceModule) ? ['确定', confirmSelection] : undefined;
  };
  const isFirstScreen = !navigation.canGoBack();
  useHeader({
    title: currentRecord || !records.length ? reportTypeTitleOf(displayedTypeOf(currentRecord, params)) : '',
    subtitle: currentRecord?.reportName,
    rightButton: getRightButton(),
    onBack: wasOpenedByPush(service) && isFirstScreen ? () => closeOrReturnToPush(service) : undefined,
    background: launchText('mainColor') || undefined,
  });
}
