import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { joinedDiagnosis, type RelatedRecord, relatedRecords, useMissingDataCheck } from '../../choosing';
import { memberText } from '../../patients';
import {
  Choice,
  Field,
  FormGroup,
  FormPage,
  FormRow,
  SubmitButton,
  useFormErrors,
} from '../../trelliskit/form';
import { PhotoGrid, uploadAttachments, usePhotos } from '../../trelliskit/photos';
import { isSameValue, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { formatMoney } from '../../trelliskit/rules/money';
import { hasEmoji } from '../../trelliskit/rules/text';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useFormOwner, useLatest, useStatePerOwner, useSubmit } from '../../trelliskit/service/hooks';
import { Button, Card } from '../../trelliskit/views';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { chatFromNewOrder, EnteredFrom } from '../../trelliskit/with-host/chat';
import { useShowVisits } from '../home/tabs';
import { consults } from '../operations';
import { enterNewRoom } from '../payment/enterNewRoom';
import { VisitTime } from '../rooms/VisitTime';
import { drafts } from './drafts';
import { AllergyQuestion, IllnessQuestion, InsuranceQuestion } from './healthQuestions';
import {
  type ApplicationForm,
  attachmentsOf,
  buildApplication,
  buildOrderRequest,
  type FormInput,
  isFreeAppointment,
  type Patient,
  visitTimeOf,
} from './order';
import { PurposeQuestion } from './PurposeQuestion';
import { needsQuestionnaire } from './purposes';
import { RelatedRecords } from './RelatedRecords';
import { usePurposes } from './usePurposes';

/**
 * The code of the nucleic acid testing department. For this department, the form's titles say "visit" (就诊) instead of
 * "follow-up visit" (复诊), because a test is not a follow-up visit.
 */
const TEST_DEPARTMENT_CODE = '100076';

const CONFIRMATION_TEXT = '请确认您的本次就诊为复诊，并确保提交的资料真实，否则产生的后果自行承担';

/** The `billPayStatus` of a new order that needs no payment. */
const PAID_STATUS = '2';
const parseOrder = recordParser({ billPayStatus: textOf, furthConsultOrderId: textOf, payTimeout: numberOf });

const EMPTY_INPUT: FormInput = {
  isAllergies: '',
  allergiesDesc: '',
  specailSlowFlag: '0',
  illnessDesc: '',
  records: [],
  generatedDesc: '',
  agreed: false,
};

/** The consultation application form: the patient, details for the doctor, and the appointment time. */
export function SubmitAppointmentPage({ route }: ScreenProps<'SubmitAppointmentPage'>) {
  const { service, send, showError, busy } = useService();
  const { docDetailInfo, visitInfo, price } = route.params;
  const doctor = { ...docDetailInfo, price }; // the price comes from the selected appointment slot
  const isNucleicAcidTest = doctor.deptCode === TEST_DEPARTMENT_CODE;
  const navigate = useNavigate();
  const showVisits = useShowVisits();
  const [patient, setPatient] = useState<Patient>({});
  const { pid, member } = patient;
  const owner = useFormOwner(pid);
  const { [pid ?? '']: draft } = drafts.use().byMember;
  const savedDraft = draft?.orderId === undefined ? draft : undefined;
  // `edits` holds just the fields that the user has edited. The remaining fields come from the member's draft, even
  // if the user selects the member after starting to type.
  const [edits, setEdits] = useStatePerOwner<Partial<FormInput>>(owner, {});
  const input = { ...(savedDraft?.input ?? EMPTY_INPUT), ...edits };
  const photos = usePhotos(3, { owner });
  const purposes = usePurposes(patient, owner, savedDraft?.purpose);
  const warnIfDetailsMissing = useMissingDataCheck();

  const { purpose, questionnaire } = purposes;
  const { records, agreed } = input;
  const form: ApplicationForm = { ...input, member, purpose, questionnaire };
  const errors = useFormErrors({
    member,
    records: member,
    allergies: [input.isAllergies, input.allergiesDesc],
    purpose: [purpose, questionnaire],
    illness: input.illnessDesc,
    agreement: agreed,
  });
  const hasInput = !!pid || !!purposes.selectedPurpose || !isSameValue(input, EMPTY_INPUT);
  const isSaved = !!savedDraft && isSameValue({ ...input, agreed: false }, savedDraft.input);
  useHeader({
    title: isNucleicAcidTest ? '就诊申请' : '复诊申请',
    leaveWarning: (!!photos.photos.length || (hasInput && !isSaved)) && UNSAVED,
  });

  const changeInput = (changes: Partial<FormInput>) => setEdits(previous => ({ ...previous, ...changes }));
  const selectRecords = (newRecords: readonly RelatedRecord[]) => {
    const generatedDesc = joinedDiagnosis(newRecords).slice(0, 400);
    const isEdited = !!input.illnessDesc && input.illnessDesc !== input.generatedDesc;
    changeInput({ records: newRecords, ...(!isEdited && { illnessDesc: generatedDesc, generatedDesc }) });
  };
  const chooseMember = () =>
    navigate('SelectCounseltantsPage', {
      callBack: selectedMember => {
        setPatient(previous => ({ pid: selectedMember?.pid ?? previous.pid, member: selectedMember }));
        if (selectedMember) drafts.actionsFor(service).restoreIfUnpaid(selectedMember.pid);
      },
    });
  const chooseRecords = () => {
    const isOtherPerson = member?.relationship !== '本人';
    if (errors.anyIn([['records', isOtherPerson, '目前只支持查看或选择本人病历']]) || !member) return;
    navigate('RootRecord', {
      pid: member.pid,
      sourceModule: '1',
      acidAssay: isNucleicAcidTest ? '0' : '',
      callBack: selection => selectRecords(relatedRecords(selection)),
    });
  };

  const apply = async (isPurposeMissing: boolean) => {
    if (member && (await warnIfDetailsMissing(member))) return;
    const isIncomplete = errors.anyIn([['purpose', isPurposeMissing, '请选择就诊目的'], ...checksOf(form)]);
    if (isIncomplete || !member) return;
    const application = buildApplication(service, form, doctor, visitInfo);
    const attachIds = photos.photos.length
      ? await uploadAttachments(service, photos.photos, consults.Uploadattach)
      : [];
    if (!attachIds) return;
    const order = await send(consults.AddOrderConsult, buildOrderRequest(application, attachIds, form), {
      parse: parseOrder,
      openList: () => navigate('MyRevisitPage'),
    });
    // Keep the form filled in after the order is created. `saveDraft` below marks the draft as ordered, and the form
    // ignores such a draft. So copy the current values into the form's own state first.
    changeInput(input);
    const saveDraft = (orderId?: string) =>
      drafts
        .actionsFor(service)
        .save(member.pid, { input: { ...input, agreed: false }, purpose: purposes.selectedPurpose, orderId });
    if (!order.ok) {
      saveDraft(); // saves a draft, because the user may have to choose another appointment slot
      return showError(order);
    }
    const { billPayStatus, furthConsultOrderId: consultOrderId, payTimeout = 0 } = order.data ?? {};
    saveDraft(consultOrderId ?? '');
    if (!consultOrderId) return showVisits(); // without an order ID, the patient pays from the visit list
    const attachs = await busy(() => attachmentsOf(service, photos.photos));
    const chatRoom = { ...application, attachs };
    if (billPayStatus === PAID_STATUS) {
      const chat = chatFromNewOrder(chatRoom, consultOrderId, doctor.dUserId);
      return enterNewRoom(service, chat, EnteredFrom.Booking, showVisits);
    }
    navigate(
      'PaymentAppointmentPage',
      {
        docDetailInfo: doctor,
        visitInfo,
        chatModel: chatRoom,
        consultOrderId,
        payOutTimeTotal: payTimeout,
        visitTime: visitTimeOf(visitInfo),
      },
      { replace: true },
    );
  };
  const latestApply = useLatest(apply);
  const submit = useSubmit(async () => {
    // The visit purposes may still be loading, so wait for them before validating.
    const isPurposeMissing = !!member && !(await purposes.waitUntilLoaded());
    await latestApply(isPurposeMissing);
  });

  return (
    <FormPage
      footer={
        isFreeAppointment(price) ? (
          <SubmitButton text="提交" onPress={submit} />
        ) : (
          <PaymentButtons onPay={submit} />
        )
      }
    >
      <Card>
        <DoctorHeader
          name={doctor.realName}
          titles={[doctor.userTitle]}
          lines={[
            doctor.deptName,
            <VisitTime key="time" style={styles.time}>
              {visitTimeOf(visitInfo)}
            </VisitTime>,
          ]}
        >
          <Text style={styles.price}>{formatMoney(doctor.price)}</Text>
        </DoctorHeader>
      </Card>
      <FormGroup>
        <FormRow
          required
          strong
          kind="ends"
          label={isNucleicAcidTest ? '就诊人' : '复诊人'}
          value={member && memberText(member)}
          onPress={chooseMember}
          error={errors.get('member')}
        />
      </FormGroup>
      {member && (
        <RelatedRecords
          title={isNucleicAcidTest ? '本次就诊相关的就诊记录' : '本次复诊相关的就诊记录'}
          records={records}
          onSelect={chooseRecords}
          onRemove={record => selectRecords(records.filter(other => other !== record))}
          error={errors.get('records')}
        />
      )}
      <AllergyQuestion answers={input} onChange={changeInput} error={errors.get('allergies')} />
      <InsuranceQuestion answers={input} onChange={changeInput} />
      <PurposeQuestion
        {...purposes}
        openQuestionnaire={() => {
          if (!errors.anyIn([memberCheck(form)])) purposes.openQuestionnaire();
        }}
        error={errors.get('purpose')}
      />
      <IllnessQuestion answers={input} onChange={changeInput} error={errors.get('illness')} />
      <FormGroup>
        <View style={styles.photos}>
          <Text style={styles.hint}>
            上传化验单、检查资料、处方单、患处照片或其他疾病描述相关资料（最多支持3张）
          </Text>
          <PhotoGrid {...photos} />
          <Text style={styles.hint}>*照片仅医生和自己可见</Text>
        </View>
      </FormGroup>
      <Field error={errors.get('agreement')}>
        <Choice
          isCheckbox
          text={CONFIRMATION_TEXT}
          selected={agreed}
          onSelect={() => changeInput({ agreed: !agreed })}
        />
      </Field>
    </FormPage>
  );
}

const memberCheck = ({ member }: ApplicationForm) => ['member', !member, '请选择咨询人'] as const;

/**
 * Returns the form's validation checks. Each check holds a field name, whether the check failed, and an error message.
 */
function checksOf(form: ApplicationForm) {
  const { purpose, questionnaire } = form;
  const isAllergic = form.isAllergies === '1';
  const [allergies, illness] = [form.allergiesDesc.trim(), form.illnessDesc.trim()];
  return [
    memberCheck(form),
    ['allergies', !form.isAllergies, '请勾选确认是否有过敏史'],
    ['allergies', isAllergic && !allergies, '请填写过敏史描述'],
    ['allergies', isAllergic && allergies.length < 2, '请输入2~20字过敏史描述'],
    ['allergies', isAllergic && hasEmoji(allergies), '过敏史描述不能包含表情符'],
    ['purpose', !!purpose && needsQuestionnaire(purpose) && !questionnaire, '请填写调查问卷'],
    ['illness', !illness, '请填写病情描述'],
    ['illness', illness.length < 5, '请输入5~400字病情描述'],
    ['illness', hasEmoji(illness), '病情描述不能包含表情符'],
    ['agreement', !form.agreed, '请勾选以上确认内容'],
  ] as const;
}

const PaymentButtons = ({ onPay }: { onPay(): void }) => {
  const { toast } = useService();
  return (
    <View style={styles.paymentButtons}>
      <View style={styles.narrow}>
        <Button
          text="医保支付"
          kind="quiet"
          wide
          onPress={() => toast('敬请期待！', { position: 'bottom' })}
        />
      </View>
      <View style={styles.wide}>
        <Button text="自费支付" kind="main" wide onPress={onPay} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  time: { fontSize: 16, fontWeight: '600' },
  price: { marginLeft: 'auto', fontSize: 16 },
  paymentButtons: { flexDirection: 'row', gap: 12 },
  narrow: { width: 112 },
  wide: { flex: 1 },
  photos: { paddingVertical: 16, gap: 12 },
  hint: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});
