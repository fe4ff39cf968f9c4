import { useMissingDataCheck } from '../../choosing';
import type { MemberInfo } from '../../patients';
import { useFormErrors } from '../../trelliskit/form';
import { uploadAttachments } from '../../trelliskit/photos';
import { withCents } from '../../trelliskit/rules/money';
import { hasEmoji } from '../../trelliskit/rules/text';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { submittedBillStore } from '../care/order';
import { nursingOperations } from '../operations';
import type { NursingServiceInfo } from '../service';
import { buildOrderRequest, calculateTotal, parseSavedOrder } from './order';
import { buildQuestionnaireAttachment, isAnswerMissing } from './questionnaires';
import { hasPassed } from './time';
import { useApplicationInput } from './useApplicationInput';

export type NursingApplication = ReturnType<typeof useNursingApplication>;

/** Provides the application form for a nurse's home visit: its input, its validation errors and its submission. */
export function useNursingApplication(nursingService: NursingServiceInfo) {
  const { service, send, showError, toast } = useService();
  const navigate = useNavigate();
  const input = useApplicationInput(`${nursingService.serviceName}上门申请`);
  const { form: formValues, photos, questionnaires, agreed } = input;
  const { member, address, time, clearMind, accompanied, illnessDesc } = formValues;
  const warnIfDetailsMissing = useMissingDataCheck();
  const errors = useFormErrors({
    member: member?.pid,
    address,
    time,
    questionnaire: questionnaires.isAwaitingList,
    clearMind,
    accompanied,
    illness: illnessDesc,
    agreement: agreed,
  });

  const memberCheck = ['member', !member, '请选择咨询人'] as const;
  /** Returns the selected member. If no member is selected, shows a validation error and returns `undefined`. */
  const requireMember = (): MemberInfo | undefined => {
    errors.showAny([memberCheck]);
    return member;
  };
  const showFormErrors = () => {
    const illness = illnessDesc.trim();
    return errors.showAny([
      memberCheck,
      ['address', !address, '请选择服务地址'],
      ['time', !time, '请选择服务时间'],
      ['time', hasPassed(time), '您选的时间不在服务区间内'],
      ['questionnaire', questionnaires.isAwaitingList, '调查问卷正在加载，请稍候再提交'],
      ['questionnaire', questionnaires.list.some(isAnswerMissing), '请填写调查问卷'],
      ['clearMind', !clearMind, '请勾选确认是否神志清醒'],
      ['accompanied', !accompanied, '请勾选确认是否有人陪护'],
      ['illness', !illness, '请填写症状描述'],
      ['illness', illness.length < 10, '请输入10~400字病情描述'],
      ['illness', hasEmoji(illness), '症状描述不能包含表情符'],
      ['agreement', !agreed, '请勾选护理服务知情同意书'],
    ]);
  };

  const submit = useSubmit(async () => {
    if (member && (await warnIfDetailsMissing(member))) return;
    if (showFormErrors()) return;

    const completedQuestionnaires = questionnaires.list.flatMap(({ definition, answer }) =>
      answer ? [buildQuestionnaireAttachment(service, definition, answer)] : [],
    );
    const attachIds = photos.photos.length
      ? await uploadAttachments(service, photos.photos, nursingOperations.nurseUploadattach)
      : [];
    if (!attachIds) return;
    const requestFields = buildOrderRequest(
      service,
      nursingService,
      formValues,
      attachIds,
      completedQuestionnaires,
    );
    const openList = () => navigate('ServiceRecordListPage');
    const result = await send(nursingOperations.Savenursingorder, requestFields, {
      parse: parseSavedOrder,
      openList,
    });
    if (!result.ok) return showError(result);

    // A response without data may be a refusal, so show its message. Open the order list on top of the form: the user
    // can check there for the order, and go back to the form if it is missing.
    if (!result.data) {
      toast(result.message || '没有收到订单信息，请核对是否已经提交');
      return navigate('ServiceRecordListPage');
    }
    // The platform accepted the order but returned no ID. Open the order list, where the user can pay for it.
    if (!result.data.orderId) return navigate('ServiceRecordListPage', undefined, { replace: true });
    const { orderId, paymentPayWay, totalFree, payTimeOutSecond: deadline } = result.data;
    const total = totalFree ?? calculateTotal(nursingService, formValues);
    submittedBillStore.actionsFor(service).set(orderId, { total: withCents(total), deadline });
    // `replace` replaces this screen, so that the user can't go back to the form once the order exists.
    if (paymentPayWay === '2' || total <= 0) navigate('SuccessApplication', { orderId }, { replace: true });
    else navigate('PayServiceViewPage', { orderId, isFromSubmitPage: '1' }, { replace: true });
  });

  return { ...input, errors, requireMember, submit };
}
