import { errorMessageOf } from '../../trelliskit/request';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { consultOperations } from '../operations';

/** Returns a function that checks the patient in for a consultation and shows the result. */
export const useCheckIn = () => {
  const { launch, send, showDialog } = useService();
  return useSubmit(async (furthConsultOrderId: string) => {
    const result = await send(consultOperations.GetReport, { furthConsultOrderId, userId: launch.userId });
    const buttons = ['我知道了'];
    if (!result.ok) return showDialog({ title: errorMessageOf(result), buttons });
    if (!result.data) return showDialog({ title: '报到失败，请稍候重试', text: result.message, buttons });
    const text = '到号后医生会主动给您发起视频，为避免过号，请留意接听。';
    return showDialog({ title: '报到成功', text, buttons });
  });
};
