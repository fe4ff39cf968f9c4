import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { relatedRecords, useMissing } from '../../choosing';
import { homeOf } from '../../orders';
import { isHolder, type MemberInfo, members, memberText, readMember } from '../../patients';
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
import { FeeRows, FeesFoot } from './fees';
import { type Condition, formTotal, type HomeVisitForm, orderOf, readSaved, type Wish } from './order';
import { attached, isNeeded, isShown } from './questionnaires';
import { nextServiceTime, pickServiceTime } from './time';
import { useQuestionnaires } from './useQuestionnaires';

const MOST_PHOTOS = 10;

const UNTOLD: Condition = { clearMind: '', accompanied: '', illnessDesc: '', visits: [] };

/** Shows the application form for a nurse's home visit: patient, address, time and symptoms. */
export function ReservationServicePage({ route }: ScreenProps<'ReservationServicePage'>) {
  const { service, launch, call, send, showError } = useService();
  const { serviceInfo } = route.params;
  const navigate = useNavigate();
  const [holder, setHolder] = useState<MemberInfo>();
  const [member, setMember] = useState<MemberInfo>();
  const owner = useFormOwner(member?.pid);
  const [condition, setCondition] = useStatePerOwner(owner, UNTOLD);
  const photos = usePhotos(MOST_PHOTOS, { owner });
  const { questionnaires, isAwaited, failed, reload, fillIn } = useQuestionnaires(owner);
  const isOpen = ({ item, answer }: (typeof questionnaires)[number]) => isNeeded(item) && !answer;
  const [wish, setWish] = useState<Wish>({ time: '' });
  const [agreed, setAgreed] = useStatePerOwner(owner, false);
  const holdsUp = useMissing();

  const form: HomeVisitForm = { ...wish, ...condition, member };
  const { address, assess, options } = form;
  const change = (part: Partial<Wish>) => setWish(known => ({ ...known, ...part }));
  const tellOf = (part: Partial<Condition>) => setCondition(known => ({ ...known, ...part }));
  const errors = useFormErrors({
    member: member?.pid,
    address,
    time: form.time,
    questionnaire: isAwaited,
    clearMind: form.clearMind,
    accompanied: form.accompanied,
    illness: form.illnessDesc,
    agreement: agreed,
  });
  const isTold = photos.photos.length > 0 || !isSameValue(condition, UNTOLD);
  const isWritten =
    isTold ||
    // The form keeps separate input for each member. After a switch of member, the previous member's input may still be
    // unsaved.
    member !== holder ||
    !!(address || form.time || options?.consumableArr.length) ||
    questionnaires.some(({ answer }) => answer);
  useHeader({ title: `${serviceInfo.serviceName}上门申请`, leaveWarning: isWritten && UNSAVED });

  const nobody = ['member', !member, '请选择咨询人'] as const;
  /** Wraps an action that needs a chosen member. If no member is chosen, shows a validation error instead. */
  const forMember = (work: (patient: MemberInfo) => unknown) => async () => {
    if (!errors.anyIn([nobody]) && member) await work(member);
  };

  useMount(() => {
    let isCancelled = false;
    const { app, userId } = launch;
    call(members.GetMemberList, { app, userId }, { parse: listParser(readMember) }).then(result => {
      if (isCancelled) return;
      if (!result.ok) return showError(result, '无法连接网络，请稍候重试');
      setHolder(result.data?.filter(known => isHolder(known) && known.bindCardFlag === '1').at(-1));
    });
    return () => {
      isCancelled = true;
    };
  });
  // Preselect the account holder as the patient, but only while the form has no health details or photos. Such input
  // might describe someone other than the account holder.
  useEffect(() => {
    if (!isTold) setMember(known => known ?? holder);
  }, [holder, isTold]);
  useHostEvent('接收病历', selection =>
    tellOf({ visits: relatedRecords(selection).flatMap(({ isVisit, sent }) => (isVisit ? [sent] : [])) }),
  );

  const submit = useSubmit(async () => {
    if (member && (await holdsUp(member))) return;
    if (failed) reload();
    const illness = form.illnessDesc.trim();
    const isIncomplete = errors.anyIn([
      nobody,
      ['address', !address, '请选择服务地址'],
      ['time', !form.time, '请选择服务时间'],
      ['time', form.time !== nextServiceTime(form.time), '您选的时间不在服务区间内'],
      ['questionnaire', isAwaited, '调查问卷正在加载，请稍候再提交'],
      ['questionnaire', questionnaires.some(isOpen), '请填写调查问卷'],
      ['clearMind', !form.clearMind, '请勾选确认是否神志清醒'],
      ['accompanied', !form.accompanied, '请勾选确认是否有人陪护'],
      ['illness', !illness, '请填写症状描述'],
      ['illness', illness.length < 10, '请输入10~400字病情描述'],
      ['illness', hasEmoji(illness), '症状描述不能包含表情符'],
      ['agreement', !agreed, '请勾选护理服务知情同意书'],
    ]);
    if (isIncomplete || !member) return;
    const filledIn = questionnaires.flatMap(({ item, answer }) =>
      answer ? [attached(service, item, answer)] : [],
    );
    const attachIds = photos.photos.length
      ? await uploadAttachments(service, photos.photos, nursing.nurseUploadattach)
      : [];
    if (!attachIds) return;
    const fields = orderOf(service, serviceInfo, form, attachIds, filledIn);
    const openList = () => navigate('ServiceRecordListPage');
    const saved = await send(nursing.Savenursingorder, fields, { parse: readSaved, openList });
    if (!saved.ok) return showError(saved);
    // The platform accepted the order but returned no ID. Open the order list, where the user can pay for it.
    if (!saved.data?.orderId) return navigate('ServiceRecordListPage', undefined, { replace: true });
    const { orderId, paymentPayWay, totalFree: sum = formTotal(serviceInfo, form) } = saved.data;
    submittedBills.actionsFor(service).set(orderId, { sum, payTimeOut: saved.data.payTimeOutSecond });
    // `replace` replaces this screen, so that the user can't go back to the form once the order exists.
    if (paymentPayWay === '2' || sum <= 0) navigate('SuccessApplication', { orderId }, { replace: true });
    else navigate('PayServiceViewPage', { orderId, isFromSubmitPage: '1' }, { replace: true });
  });

  return (
    <FormPage footer={<FeesFoot care={serviceInfo} form={form} submit={submit} />}>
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
            value={address && homeOf(address)}
            onPress={() =>
              navigate('ConsigneeAddressListPage', {
                titleName: '服务',
                chosen: address,
                callBack: selected => change({ address: selected }),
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
              if (time) change({ time });
            }}
            error={errors.get('time')}
          />
          <Text style={styles.remark}>
            <Text style={styles.urgent}>护理服务需提前24小时预约。</Text>
            {
              '\n若该时间内暂无法安排护士服务，将于订单提交后24小时内给您致电沟通，具体服务时间以平台通知为准。'
            }
          </Text>
        </View>
      </FormGroup>
      <FormGroup>
        {(isAwaited || failed) && (
          <FormRow
            label="调查问卷"
            value={failed ? '加载失败，点击重试' : '正在加载'}
            onPress={failed ? reload : undefined}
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
                required={isNeeded(item)}
                kind="ends"
                value={answer && '（已填写）'}
                placeholder="（未填写）"
                onPress={forMember(patient => fillIn(index, patient))}
                error={isOpen(questionnaire) ? errors.get('questionnaire') : undefined}
              />
            )
          );
        })}
        <YesNoRow
          label="神志清醒"
          required
          selected={form.clearMind}
          onSelect={clearMind => tellOf({ clearMind })}
          error={errors.get('clearMind')}
        />
        <YesNoRow
          label="有人陪护"
          required
          selected={form.accompanied}
          onSelect={accompanied => tellOf({ accompanied })}
          error={errors.get('accompanied')}
        />
        <FormRow
          label="关联护理服务评估单"
          kind="ends"
          value={assess && (assess.inpNo ? `住院号:${assess.inpNo}` : '已选择')}
          onPress={forMember(patient =>
            navigate('ChooseEvaluationRecordPage', {
              patient,
              chosen: assess,
              callBack: selected => tellOf({ assess: selected }),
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
            onChange={illnessDesc => tellOf({ illnessDesc })}
            error={errors.get('illness')}
          />
          <View style={styles.photos}>
            {!photos.photos.length && (
              <Text style={styles.note}>
                {`*上传图片(如医嘱、药品和注射单等相关单据)\n照片仅护士和自己可见，最多支持${MOST_PHOTOS}张`}
              </Text>
            )}
            <PhotoGrid {...photos} />
          </View>
        </View>
      </FormGroup>
      <FeeRows care={serviceInfo} form={form} choose={selected => change({ options: selected })} />
      <Agreement
        title="《护理服务知情同意书》"
        onRead={() => navigate('AgreementLetterPage', { callBack: () => setAgreed(true) })}
        agreed={agreed}
        onChange={setAgreed}
        error={errors.get('agreement')}
      />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  remark: { marginTop: -8, paddingBottom: 12, fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  urgent: { fontSize: 13, lineHeight: 20, color: colors.warning },
  note: { fontSize: 13, lineHeight: 20, color: colors.tertiaryText },
  photos: { paddingBottom: 16, gap: 12 },
});
