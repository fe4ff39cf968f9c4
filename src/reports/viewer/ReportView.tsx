import type { ReactElement } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { ErrorView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { LONG_WAIT, useHasElapsed } from '../../trelliskit/service/hooks';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { HtmlView } from '../../trelliskit/web/htmlView';
import { isWorthRetrying, type LoadedReport, loadReport, withReportMessage } from './load-report';
import type { ReportRecord } from './record';
import { reportTypeTitleOf } from './useReportHeader';

const noReportResult = { ok: true, code: '0', message: '', data: undefined } as const;

/** Loads the report that `record` refers to. Without a record, no request is sent and the data is `undefined`. */
export const useReport = (record?: ReportRecord): Load<LoadedReport> => {
  const service = useService();
  return useLoad<LoadedReport>(
    async () => (record ? loadReport(service, record) : noReportResult),
    [record],
    {
      ignoresChanges: true,
    },
  );
};

interface ReportViewProps {
  report: Load<LoadedReport>;
  /** The placeholder shown until the report has rendered. */
  placeholder: ReactElement;
}

/** Shows a report's page, or an error message if the report failed to load. */
export function ReportView({ report, placeholder }: ReportViewProps) {
  const { data, loading, reload } = report;
  const failure = loading || data ? undefined : report.failure;
  const retry = failure && isWorthRetrying(failure) ? reload : undefined;
  const errorView = failure && (
    <ScrollView>
      <ErrorView failure={withReportMessage(failure)} onRetry={retry} />
    </ScrollView>
  );
  return <HtmlView html={data?.html} javaScriptEnabled label="报告" placeholder={errorView ?? placeholder} />;
}

/** The placeholder shown while a report is loading, or while the user is swiping the report into view. */
export function ReportPlaceholder({ record, loading = false }: { record?: ReportRecord; loading?: boolean }) {
  const isSlow = useHasElapsed(LONG_WAIT);
  return (
    <View style={styles.placeholder}>
      <ActivityIndicator color={colors.hint} animating={loading} accessibilityLabel="正在加载" />
      {record && (
        <Text style={styles.title}>{record.reportName || reportTypeTitleOf(record.reportType)}</Text>
      )}
      {loading && isSlow && (
        <Text style={styles.title} accessibilityLiveRegion="polite">
          网络较慢，请稍候
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  placeholder: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 14,
    padding: 32,
  },
  title: { fontSize: 15, lineHeight: 22, color: colors.tertiaryText, textAlign: 'center' },
});
