import { reasonOf } from '../../trelliskit/request';
import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { useLeave } from '../../trelliskit/screens/navigation';
import { EmptyView, FailedView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button } from '../../trelliskit/views';
import type { ReportList } from './useReportList';

/**
 * Shown instead of a report when the report list is empty or failed to load. If loading failed, the view has a retry
 * button. If the list has no reports, the view has a back button.
 */
export function NoReports({ list, isExam }: { list: ReportList; isExam: boolean }) {
  const service = useService();
  const leave = useLeave();
  const { failed, records, more } = list;
  const nothing = isExam ? '暂无体检数据' : '暂无报告';
  const goBack = () => {
    if (!leave()) closeOrReturnToPush(service, failed ? failed.message : nothing);
  };
  const back = <Button text="好的" press={goBack} />;
  if (!failed) return <EmptyView title={nothing} action={back} />;
  const told = { ...failed, message: reasonOf(failed, '无法链接网络，请稍候重试') };
  return <FailedView failed={told} retry={more} other={records.length ? undefined : back} />;
}
