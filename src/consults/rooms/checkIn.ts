import { errorMessageOf } from '../../trelliskit/request';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { consults } from '../operations';

/** Returns a function that checks the patient in for a consultation and shows the result. */
export const useCheckIn = () => {
  const { launch, send, showDialog } = useService();
  return useSubmit(async (furthConsultOrderId: string) => {
    const result = await send(consults.GetReport, { furthConsultOrderId, userId: launch.userId });
    const isCheckedIn = result.ok && !!result.data;
    await showDialog({
      title: isCheckedIn ? '报到成功' : result.ok ? '报到失败，请稍候重试' : errorMessageOf(result),
      text: isCheckedIn ? '到号后医生会主动给您发起视频，为避免过号，请留意接听。' : undefined,
      buttons: ['我知道了'],
    });
  });
};
