import { host } from '../../../trelliskit/host';
import { ask } from '../../../trelliskit/overlay';
import { reasonOf } from '../../../trelliskit/request';
import { CheckServiceTool } from '../../../trelliskit/request/checkService';
import { isEdition, variables } from '../../../trelliskit/session';
import type { MemberInfo } from '../../members/member';
import type { HospitalCardType } from '../hospital';

const FIRST_VISIT_SERVICE = '10074';

/** Hands a patient without a card over to first-visit registration, where the hospital offers it. */
export async function registerFirstVisit(
  { hospitalNo }: HospitalCardType,
  { patientSn, name }: MemberInfo,
  open: (params: { originalPage: string; hospitalNo: string }) => void,
) {
  const answer = await CheckServiceTool.check(hospitalNo, FIRST_VISIT_SERVICE);
  if (!answer.ok || !answer.data) {
    const text = answer.ok ? '该服务暂未开放' : reasonOf(answer);
    await ask({ title: '提示', text, buttons: ['确定'] });
  } else if (isEdition('VOMAR')) {
    host.send('gotoH5FirstVisitRegistration', { serviceCode: FIRST_VISIT_SERVICE });
  } else {
    const originalPage = '3'; // opened from card binding
    Object.assign(variables, {
      originalPage,
      identityCard: patientSn,
      isFromNative: '0',
      patientName: name,
    });
    open({ originalPage, hospitalNo });
  }
}
