import { useMissingDataCheck } from '../../choosing';
import { isAccountHolder } from '../../patients';
import { useFormErrors } from '../../trelliskit/form';
import { uploadAttachments } from '../../trelliskit/photos';
import { numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { hasEmoji } from '../../trelliskit/rules/text';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useLatestCallback, useSubmit } from '../../trelliskit/service/hooks';
import { chatFromNewOrder, EnteredFrom } from '../../trelliskit/with-host/chat';
import type { DoctorProfile } from '../doctors/doctor';
import { type ScheduleSlot, visitTimeOf } from '../doctors/schedule';
import { useShowVisits } from '../home/tabs';
import { consultOperations } from '../operations';
import { enterNewRoom } from '../payment/enterNewRoom';
import {
  type ApplicationDetails,
  buildApplicationDetails,
  buildOrderRequest,
  readAttachments,
} from './orderRequest';
import { needsQuestionnaire } from './purposes';
import { useApplicationInput } from './useApplicationInput';

export type ConsultApplication = ReturnType<typeof useConsultApplication>;

/** The `billPayStatus` of a new order that needs no payment. */
const NO_PAYMENT_DUE_STATUS = '2';
const parseNewOrder = recordParser({
  billPayStatus: textOf,
  furthConsultOrderId: textOf,
  payTimeout: numberOf,
});
type NewOrder = ReturnType<typeof parseNewOrder>;

/**
 * Provides the application form for a consultation: its input, its validation errors and its submission. `submit`
 * creates the order, then opens the payment or, if the consultation is free, the consultation room.
 */
export function useConsultApplication(doctor: DoctorProfile, slot: ScheduleSlot) {
  const { service, send, showError } = useService();
  const navigate = useNavigate();
  const openNextScreen = useOpenNextScreen(doctor, slot);
  const applicationInput = useApplicationInput();
  const { form, photos, purposeSelection } = applicationInput;
  const { member, purpose, questionnaireResult } = form;
  const warnIfAgeOrSexMissing = useMissingDataCheck();
  const errors = useFormErrors({
    member,
    records: member,
    allergies: [form.isAllergies, form.allergiesDesc],
    purpose: [purpose, questionnaireResult],
    illness: form.illnessDesc,
    agreement: form.agreed,
  });

  const memberCheck = ['member', !member, '请选择咨询人'] as const;
  const openQuestionnaire = () => {
    if (!errors.showAny([memberCheck])) purposeSelection.openQuestionnaire();
  };
  /** Returns whether the patient's records can be selected. If not, shows a validation error. */
  const checkRecordAccess = () =>
    !errors.showAny([['records', !member || !isAccountHolder(member), '目前只支持查看或选择本人病历']]);
  const showFormErrors = () => {
    const isAllergic = form.isAllergies === '1';
    const [allergies, illness] = [form.allergiesDesc.trim(), form.illnessDesc.trim()];
    const isQuestionnaireMissing = !!purpose && needsQuestionnaire(purpose) && !questionnaireResult;
    return errors.showAny([
      memberCheck,
      ['allergies', isAllergic && !allergies, '请填写过敏史描述'],
      ['allergies', isAllergic && allergies.length < 2, '请输入2~20字过敏史描述'],
      ['allergies', isAllergic && hasEmoji(allergies), '过敏史描述不能包含表情符'],
      ['purpose', isQuestionnaireMissing, '请填写调查问卷'],
      ['illness', !illness, '请填写病情描述'],
      ['illness', illness.length < 5, '请输入5~400字病情描述'],
      ['illness', hasEmoji(illness), '病情描述不能包含表情符'],
      ['agreement', !form.agreed, '请勾选以上确认内容'],
    ]);
  };

  const createOrder = useLatestCallback(async () => {
    if (member && (await warnIfAgeOrSexMissing(member))) return;
    if (showFormErrors()) return;

    const details = buildApplicationDetails(service, form, doctor, slot);
    const attachIds = photos.photos.length
      ? await uploadAttachments(service, photos.photos, consultOperations.Uploadattach)
      : [];
    if (!attachIds) return;
    const result = await send(
      consultOperations.AddOrderConsult,
      buildOrderRequest(details, attachIds, form),
      {
        parse: parseNewOrder,
        openList: () => navigate('MyRevisitPage'),
      },
    );
    if (!result.ok) return showError(result);
    await openNextScreen(details, photos.photos, result.data);
  });
  const submit = useSubmit(async () => {
    // The visit purposes may still be loading, so wait for them before validating. `createOrder` then sees the form as
    // it is after the wait.
    if (member && !(await purposeSelection.waitUntilLoaded())) return;
    await createOrder();
  });
  return { ...applicationInput, errors, openQuestionnaire, checkRecordAccess, submit };
}

/**
 * Returns a function that opens the screen that follows a new order: the payment or, if the consultation is free, the
 * consultation room.
 */
function useOpenNextScreen(doctor: DoctorProfile, slot: ScheduleSlot) {
  const { service, busy } = useService();
  const navigate = useNavigate();
  const showVisits = useShowVisits();
  return async (details: ApplicationDetails, photos: readonly string[], order?: NewOrder) => {
    if (!order?.furthConsultOrderId) return showVisits(); // without an order ID, the patient pays from the visit list
    const { furthConsultOrderId: consultOrderId, billPayStatus, payTimeout = 0 } = order;
    const attachs = await busy(() => readAttachments(service, photos));
    const chatModel = { ...details, attachs };
    if (billPayStatus === NO_PAYMENT_DUE_STATUS) {
      const chat = chatFromNewOrder(chatModel, consultOrderId, doctor.dUserId);
      return enterNewRoom(service, chat, EnteredFrom.Booking, showVisits);
    }
    navigate(
      'PaymentAppointmentPage',
      {
        docDetailInfo: doctor,
        visitInfo: slot,
        chatModel,
        consultOrderId,
        payOutTimeTotal: payTimeout,
        visitTime: visitTimeOf(slot),
      },
      { replace: true },
    );
  };
}
