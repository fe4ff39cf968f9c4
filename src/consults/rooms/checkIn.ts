import { ask } from '../../trelliskit/overlay';
import { reasonOf } from '../../trelliskit/request';
import { send } from '../../trelliskit/request/send';
import { variables } from '../../trelliskit/session';
import { useSubmit } from '../../trelliskit/session/hooks';
import { consults } from '../operations';

/** Tells the doctor that the patient is there. */
export const useCheckIn = () =>
  useSubmit(async (furthConsultOrderId: string) => {
    const answer = await send(consults.GetReport, { furthConsultOrderId, userId: variables.userId });
    const done = answer.ok && !!answer.data;
    await ask({
      title: done ? '报到成功' : answer.ok ? '报到失败，请稍候重试' : reasonOf(answer),
      text: done ? '到号后医生会主动给您发起视频，为避免过号，请留意接听。' : undefined,
      buttons: ['我知道了'],
    });
  });
