import { host } from '../../trelliskit/host';
import { ask, busy } from '../../trelliskit/overlay';
import { call, reasonOf } from '../../trelliskit/request';
import { useHostEvent, useSubmit } from '../../trelliskit/screens/hooks';
import { variables } from '../../trelliskit/session';
import { consults } from '../operations';

/** Hears that an order has changed, in the system or in the host. */
export function useOrderNews(reload: () => void) {
  useHostEvent('refreshConsultList', reload);
  useHostEvent('nativeRefreshConsultList', reload);
}

/** Tells the doctor that the patient is there; whatever shows the consultation loads again. */
export const useCheckIn = () =>
  useSubmit(async (furthConsultOrderId: string) => {
    const answer = await busy(call(consults.GetReport, { furthConsultOrderId, userId: variables.userId }));
    const done = answer.ok && !!answer.data;
    await ask({
      title: done ? '报到成功' : answer.ok ? '报到失败，请稍候重试' : reasonOf(answer),
      text: done ? '到号后医生会主动给您发起视频，为避免过号，请留意接听。' : undefined,
      buttons: ['我知道了'],
    });
    if (done) host.emit('refreshConsultList');
  });
