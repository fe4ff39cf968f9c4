import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { platform } from '../../trelliskit/device/platform';
import { host } from '../../trelliskit/host';
import { useBackKey } from '../../trelliskit/overlay/backKey';
import { isCode, textOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { useHostEvent, useMount } from '../../trelliskit/screens/hooks';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { isEdition, launchText, openedByPush } from '../../trelliskit/session';
import { isHospital } from '../../trelliskit/session/editions';
import { Button } from '../../trelliskit/views';
import { EmptyView, FailedView } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { HtmlView } from '../../trelliskit/web/htmlView';
import { getReportNameWithReportType } from '../pages';
import { failurePage, isWorthRetrying } from './load-report';
import { Pager } from './Pager';
import { withNotice } from './picture-page';
import type { ReportRecord } from './record';
import { isChoosing, sendSelection } from './selection';
import { BottomToolBar } from './toolBar/BottomToolBar';
import { useActions } from './useActions';
import { useReports } from './useReports';

/** A service that a push message opened goes back to where the message was. */
const closePushed = () => host.send('popView', 'popView_push');

const titleOf = (reportType: unknown) => getReportNameWithReportType(textOf(reportType) || '-1');

/** Shows one report after the other. */
export function ScanReportPage({ route }: ScreenProps<'Scanreport'>) {
  const navigation = useNavigation();
  const { sourceModule, copyFCallBack } = route.params;
  const reports = useReports(route.params);
  const { records, index, total, record, report, go } = reports;
  const [evaluated, setEvaluated] = useState<readonly ReportRecord[]>([]);
  const evaluate = () => record && setEvaluated([...evaluated, record]);
  const loaded = report.data;
  const shown = { record: record ?? {}, loaded, evaluated: !!record && evaluated.includes(record) };
  const actions = useActions(shown, evaluate);

  const copy = () => {
    copyFCallBack?.(loaded?.facts);
    navigation.goBack();
  };
  const choose = () => {
    if (loaded?.record.hospitalNo)
      sendSelection([{ type: 'reportRecord', visitDic: loaded.record }], sourceModule);
  };
  const copying = isHospital(records[0]?.hospitalNo, 'MOLEV') && isCode(records[0]?.isCopyMedical, '1');
  const pushed = openedByPush();
  useHeader({
    title: titleOf(record ? record.reportType : reports.query.reportType),
    subtitle: record?.reportName,
    right: copying ? ['复制此病历', copy] : isChoosing(sourceModule) ? ['确定', choose] : undefined,
    back: pushed && !navigation.canGoBack() ? closePushed : undefined,
    background: launchText('mainColor') || undefined,
  });
  useBackKey(pushed ? closePushed : undefined);
  useMount(() => {
    if (isEdition('RILOM') && platform === 'ios') host.send('getLocationInfoOnly', '');
    return undefined;
  });
  useHostEvent('reportVoteSuccess', evaluate);

  if (reports.empty) return <EmptyView title="暂无报告" />;
  if (reports.failed) return <FailedView failed={reports.failed} retry={reports.reload} />;

  const failed = report.loading ? undefined : report.failed;
  const html = failed ? failurePage(failed) : loaded?.html;
  return (
    <View style={styles.screen}>
      <Pager
        page={index}
        turn={go}
        fixed={total <= 1}
        before={index > 0 && <Coming record={records[index - 1]} />}
        after={index < total - 1 && <Coming record={records[index + 1]} />}
      >
        <HtmlView html={html && withNotice(html)} scripts waiting={<Coming record={record} loading />} />
        {failed && isWorthRetrying(failed) && (
          <View style={styles.retry}>
            <Button text="重新加载" kind="main" press={report.reload} />
          </View>
        )}
      </Pager>
      {record && !isEdition('TEPOM', 'NOVAL_Doctor') && (
        <BottomToolBar
          shown={shown}
          progreTitle={`${index + 1}/${total}`}
          onPress={button => void actions[button]()}
          turn={go}
        />
      )}
    </View>
  );
}

/** Stands for a report until it has come, and for those beside it. */
const Coming = ({ record, loading = false }: { record?: ReportRecord; loading?: boolean }) => (
  <View style={styles.coming} accessibilityLabel={loading ? '正在加载' : undefined}>
    <ActivityIndicator color={colors.hint} animating={loading} />
    <Text style={styles.comingTitle}>{record?.reportName || titleOf(record?.reportType)}</Text>
  </View>
);

const styles = StyleSheet.create({
  screen: { flex: 1 },
  coming: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 14,
    padding: 32,
    backgroundColor: colors.page,
  },
  comingTitle: { fontSize: 15, lineHeight: 22, color: colors.third, textAlign: 'center' },
  retry: { position: 'absolute', left: 0, right: 0, bottom: 32, alignItems: 'center' },
});
