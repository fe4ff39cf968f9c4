import { useNavigation } from '@react-navigation/native';
import { useRef } from 'react';
import { textOf } from '../../trelliskit/rules/json';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useCloseScreen } from '../../trelliskit/screens/navigation';
import { openedByPush, useService } from '../../trelliskit/service';
import { getReportNameWithReportType } from '../pages';
import { isCopied } from '../rules';
import { isExam, type ReportHandOver } from './handOver';
import type { LoadedReport } from './load-report';
import { isChoosing, sendSelection } from './selection';
import type { ReportList } from './useReportList';

export const typeTitle = (reportType: unknown) => getReportNameWithReportType(textOf(reportType) || '-1');

/**
 * Sets the report viewer's header: the current report's type and name, and an optional button. The button either copies
 * the report or confirms it as the user's selection. The copy button takes priority.
 */
export function useReportHeader(
  { records, record }: ReportList,
  loaded: LoadedReport | undefined,
  handOver: ReportHandOver,
) {
  const { service, launchText, toast } = useService();
  const { query, sourceModule, copyFCallBack } = handOver;
  const navigation = useNavigation();
  const closeScreen = useCloseScreen();
  const copy = () => {
    copyFCallBack?.(loaded?.facts);
    if (!closeScreen()) closeOrReturnToPush(service);
  };
  const sent = useRef<LoadedReport>(undefined);
  const choose = () => {
    if (!loaded) return toast('报告尚未加载');
    if (!loaded.record.hospitalNo) return toast('该报告缺少医院信息，请选择其他报告');
    if (sent.current === loaded) return;
    sent.current = loaded;
    sendSelection(service, [{ type: 'reportRecord', visitDic: loaded.record }], sourceModule);
  };
  const type = record ? record.reportType : isExam(handOver) ? '7' : query?.reportType;
  const isFirst = !navigation.canGoBack();
  useHeader({
    title: record || !records.length ? typeTitle(type) : '',
    subtitle: record?.reportName,
    rightButton: isCopied(records[0])
      ? ['复制此病历', copy]
      : isChoosing(service, sourceModule)
        ? ['确定', choose]
        : undefined,
    onBack: openedByPush(service) && isFirst ? () => closeOrReturnToPush(service) : undefined,
    background: launchText('mainColor') || undefined,
  });
}
