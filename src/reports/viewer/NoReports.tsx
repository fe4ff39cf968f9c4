import { errorMessageOf } from '../../trelliskit/request';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, ErrorView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button } from '../../trelliskit/views';
import type { ReportListState } from './useReportList';

/**
 * Shown instead of a report when the report list is empty or failed to load. If loading failed, the view has a retry
 * button. If the list has no reports, the view has a back button.
 */
export function NoReports({ list, isPhysicalExam }: { list: ReportListState; isPhysicalExam: boolean }) {
  const service = useService();
  const closeScreen = useCloseScreen();
  const { failure, records, loadMore } = list;
  const emptyText = isPhysicalExam ? '暂无体检数据' : '暂无报告';
  const goBack = () => {
    if (!closeScreen()) closeOrReturnToPush(service, failure ? failure.message : emptyText);
  };
  const backButton = <Button text="好的" onPress={goBack} />;
  if (!failure) return <EmptyView title={emptyText} action={backButton} />;
  const displayedFailure = { ...failure, message: errorMessageOf(failure, '无法链接网络，请稍候重试') };
  return (
    <ErrorView
      failure={displayedFailure}
      onRetry={loadMore}
      extraAction={records.length ? undefined : backButton}
    />
  );
}
