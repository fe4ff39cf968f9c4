import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { relatedRecords, useMissingDataCheck } from '../../choosing';
import { fullAddressOf } from '../../orders';
import { isHolder, type MemberInfo, members, memberText, parseMember } from '../../patients';
import { FormGroup, FormPage, FormRow, useFormErrors, YesNoRow } from '../../trelliskit/form';
import { Agreement } from '../../trelliskit/form/agreement';
import { TextBox } from '../../trelliskit/form/textBox';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { PhotoGrid, uploadAttachments, usePhotos } from '../../trelliskit/photos';
import { isSameValue, listParser } from '../../trelliskit/rules/json';
import { hasEmoji } from '../../trelliskit/rules/text';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useFormOwner, useMount, useStatePerOwner, useSubmit } from '../../trelliskit/service/hooks';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { submittedBills } from '../care/order';
import { nursing } from '../operations';
import { FeeRows, FeesFooter } from './fees';
import {
  formTotal,
  type HomeVisitForm,
  orderRequest,
  type PatientCondition,
  parseSavedOrder,
  type VisitDetails,
} from './order';
import { isRequired, isShown, questionnaireAttachment } from './questionnaires';
import { nextServiceTime, pickServiceTime } from './time';
import { useQuestionnaires } from './useQuestionnaires';

const MAX_PHOTOS = 10;

const EMPTY_CONDITION: PatientCondition = { clearMind: '', accompanied: '', illnessDesc: '', visits: [] };

/** Shows the application form for a nurse's home visit: patient, address, time and symptoms. */
export function ReservationServicePage({ route }: ScreenProps<'ReservationServicePage'>) {
  const { service, launch, call, send, showError } = useService();
  const { serviceInfo } = route.params;
  const navigate = useNavigate();
  const [accountHolder, setAccountHolder] = useState<MemberInfo>();
  const [member, setMember] = useState<MemberInfo>();
  const owner = useFormOwner(member?.pid);
  const [patientCondition, setPatientCondition] = useStatePerOwner(owner, EMPTY_CONDITION);
  const photos = usePhotos(MAX_PHOTOS, { owner });
  const {
    questionnaires,
    isWaitingForQuestionnaires,
    isLoadingError,
    reload: reloadQuestionnaires,
    openQuestionnaire,
  } = useQuestionnaires(owner);
  const isAnswerMissing = ({ item, answer }: (typeof questionnaires)[number]) => isRequired(item) && !answer;
  const [visitDetails, setVisitDetails] = useState<VisitDetails>({ time: '' });
  const [agreed, setAgreed] = useStatePerOwner(owner, false);
  const warnIfDetailsMissing = useMissingDataCheck();

  const form: HomeVisitForm = { ...visitDetails, ...patientCondition, member };
  const { address, assessment, optionalConsumables } = form;
  const changeVisitDetails = (changes: Partial<VisitDetails>) =>
    setVisitDetails(previous => ({ ...previous, ...changes }));
  const changeCondition = (changes: Partial<PatientCondition>) =>
    setPatientCondition(previous => ({ ...previous, ...changes }));
  const errors = useFormErrors({
    member: member?.pid,
    address,
    time: form.time,
    questionnaire: isWaitingForQuestionnaires,
    clearMind: form.clearMind,
    accompanied: form.accompanied,
    illness: form.illnessDesc,
    agreement: agreed,
  });
  const hasConditionInput = photos.photos.length > 0 || !isSameValue(patientCondition, EMPTY_CONDITION);
  const hasInput =
    hasConditionInput ||
    // The form keeps separate input for each member. After a switch of member, the previous member's input may still be
    // unsaved.
    member !== accountHolder ||
    !!(address || form.time || optionalConsumables?.consumableArr.length) ||
    questionnaires.some(({ answer }) => answer);
  useHeader({ title: `${serviceInfo.serviceName}上门申请`, leaveWarning: hasInput && UNSAVED });

  const memberCheck = ['member', !member, '请选择咨询人'] as const;
  /** Wraps an action that needs a chosen member. If no member is chosen, shows a validation error instead. */
  const requireMember = (action: (patient: MemberInfo) => unknown) => async () => {
    if (!errors.anyIn([memberCheck]) && member) await action(member);
  };

  useMount(() => {
    let isCancelled = false;
    const { app, userId } = launch;
    call(members.GetMemberList, { app, userId }, { parse: listParser(parseMember) }).then(result => {
      if (isCancelled) return;
      if (!result.ok) return showError(result, '无法连接网络，请稍候重试');
      setAccountHolder(
        result.data?.filter(candidate => isHolder(candidate) && candidate.bindCardFlag === '1').at(-1),
      );
    });
    return () => {
      isCancelled = true;
    };
  });
  // Preselect the account holder as the patient, but only while the form has no health details or photos. Such input
  // might describe someone other than the account holder.
  useEffect(() => {
    if (!hasConditionInput) setMember(previous => previous ?? accountHolder);
  }, [accountHolder, hasConditionInput]);
  useHostEvent('接收病历', selection =>
    changeCondition({
      visits: relatedRecords(selection).flatMap(({ isVisit, requestFields }) =>
        isVisit ? [requestFields] : [],
      ),
    }),
  );

  const submit = useSubmit(async () => {
    if (member && (await warnIfDetailsMissing(member))) return;
    if (isLoadingError) reloadQuestionnaires();
    const illness = form.illnessDesc.trim();
    const isIncomplete = errors.anyIn([
      memberCheck,
      ['address', !address, '请选择服务地址'],
      ['time', !form.time, '请选择服务时间'],
      ['time', form.time !== nextServiceTime(form.time), '您选的时间不在服务区间内'],
      ['questionnaire', isWaitingForQuestionnaires, '调查问卷正在加载，请稍候再提交'],
      ['questionnaire', questionnaires.some(isAnswerMissing), '请填写调查问卷'],
      ['clearMind', !form.clearMind, '请勾选确认是否神志清醒'],
      ['accompanied', !form.accompanied, '请勾选确认是否有人陪护'],
      ['illness', !illness, '请填写症状描述'],
      ['illness', illness.length < 10, '请输入10~400字病情描述'],
      ['illness', hasEmoji(illness), '症状描述不能包含表情符'],
      ['agreement', !agreed, '请勾选护理服务知情同意书'],
    ]);
    if (isIncomplete || !member) return;
    const completedQuestionnaires = questionnaires.flatMap(({ item, answer }) =>
      answer ? [questionnaireAttachment(service, item, answer)] : [],
    );
    const attachIds = photos.photos.length
      ? await uploadAttachments(service, photos.photos, nursing.nurseUploadattach)
      : [];
    if (!attachIds) return;
    const fields = orderRequest(service, serviceInfo, form, attachIds, completedQuestionnaires);
    const openList = () => navigate('ServiceRecordListPage');
    const result = await send(nursing.Savenursingorder, fields, { parse: parseSavedOrder, openList });
    if (!result.ok) return showError(result);
    // The platform accepted the order but returned no ID. Open the order list, where the user can pay for it.
    if (!result.data?.orderId) return navigate('ServiceRecordListPage', undefined, { replace: true });
    const { orderId, paymentPayWay, totalFree: total = formTotal(serviceInfo, form) } = result.data;
    submittedBills.actionsFor(service).set(orderId, { total, payTimeOut: result.data.payTimeOutSecond });
    // `replace` replaces this screen, so that the user can't go back to the form once the order exists.
    if (paymentPayWay === '2' || total <= 0) navigate('SuccessApplication', { orderId }, { replace: true });
    else navigate('PayServiceViewPage', { orderId, isFromSubmitPage: '1' }, { replace: true });
  });

  return (
    <FormPage footer={<FeesFooter nursingService={serviceInfo} form={form} onSubmit={submit} />}>
      <FormGroup>
        <FormRow
          label="服务用户"
          required
          value={member && memberText(member)}
          onPress={() => navigate('SelectCounseltantsPage', { callBack: setMember })}
          error={errors.get('member')}
        />
        <View>
          <FormRow
            label="服务地址"
            required
            value={address && fullAddressOf(address)}
            onPress={() =>
              navigate('ConsigneeAddressListPage', {
                titleName: '服务',
                chosen: address,
                callBack: selected => changeVisitDetails({ address: selected }),
              })
            }
            error={errors.get('address')}
          />
          <Text style={styles.remark}>
            护士往返交通费由第三方地图服务根据当前路况计算所得，费用可能有所差异，以预约时计算结果为准。
          </Text>
        </View>
        <View>
          <FormRow
            label="服务时间"
            required
            value={form.time}
            placeholder="时间范围8:00~18:00"
            onPress={async () => {
              const time = await pickServiceTime(service, form.time);
              if (time) changeVisitDetails({ time });
            }}
            error={errors.get('time')}
          />
          <Text style={styles.remark}>
            <Text style={styles.warning}>护理服务需提前24小时预约。</Text>
            {
              '\n若该时间内暂无法安排护士服务，将于订单提交后24小时内给您致电沟通，具体服务时间以平台通知为准。'
            }
          </Text>
        </View>
      </FormGroup>
      <FormGroup>
        {(isWaitingForQuestionnaires || isLoadingError) && (
          <FormRow
            label="调查问卷"
            value={isLoadingError ? '加载失败，点击重试' : '正在加载'}
            onPress={isLoadingError ? reloadQuestionnaires : undefined}
            error={errors.get('questionnaire')}
          />
        )}
        {questionnaires.map((questionnaire, index) => {
          const { item, answer } = questionnaire;
          return (
            isShown(item) && (
              <FormRow
                // biome-ignore lint/suspicious/noArrayIndexKey: two questionnaires may have the same title
                key={index}
                label={item.questionTitle}
                required={isRequired(item)}
                kind="ends"
                value={answer && '（已填写）'}
                placeholder="（未填写）"
                onPress={requireMember(patient => openQuestionnaire(index, patient))}
                error={isAnswerMissing(questionnaire) ? errors.get('questionnaire') : undefined}
              />
            )
          );
        })}
        <YesNoRow
          label="神志清醒"
          required
          selected={form.clearMind}
          onSelect={clearMind => changeCondition({ clearMind })}
          error={errors.get('clearMind')}
        />
        <YesNoRow
          label="有人陪护"
          required
          selected={form.accompanied}
          onSelect={accompanied => changeCondition({ accompanied })}
          error={errors.get('accompanied')}
        />
        <FormRow
          label="关联护理服务评估单"
          kind="ends"
          value={assessment && (assessment.inpNo ? `住院号:${assessment.inpNo}` : '已选择')}
          onPress={requireMember(patient =>
            navigate('ChooseEvaluationRecordPage', {
              patient,
              chosen: assessment,
              callBack: selected => changeCondition({ assessment: selected }),
            }),
          )}
        />
      </FormGroup>
      <FormGroup>
        <View>
          <TextBox
            label="症状描述"
            required
            filled
            placeholder="请详细描述您的疑问或症状，疾病和身体情况。（10-200字）....."
            max={200}
            tooLongMessage="病情述不能超过200个字符！"
            value={form.illnessDesc}
            onChange={illnessDesc => changeCondition({ illnessDesc })}
            error={errors.get('illness')}
          />
          <View style={styles.photos}>
            {!photos.photos.length && (
              <Text style={styles.note}>
                {`*上传图片(如医嘱、药品和注射单等相关单据)\n照片仅护士和自己可见，最多支持${MAX_PHOTOS}张`}
              </Text>
            )}
            <PhotoGrid {...photos} />
          </View>
        </View>
      </FormGroup>
      <FeeRows
        nursingService={serviceInfo}
        form={form}
        onSelect={selected => changeVisitDetails({ optionalConsumables: selected })}
      />
      <Agreement
        title="《护理服务知情同意书》"
        onOpenDocument={() => navigate('AgreementLetterPage', { callBack: () => setAgreed(true) })}
        agreed={agreed}
        onChange={setAgreed}
        error={errors.get('agreement')}
      />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  remark: { marginTop: -8, paddingBottom: 12, fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  warning: { fontSize: 13, lineHeight: 20, color: colors.warning },
  note: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  photos: { paddingBottom: 16, gap: 12 },
});
