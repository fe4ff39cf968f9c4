import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { consults, relatedRecords, useMissing } from '../../consults';
import type { MemberInfo } from '../../patients';
import { isHolder, readMember } from '../../patients';
import { FormGroup, FormPage, FormRow, useFaults, YesNoRow } from '../../trelliskit/form';
import { Agreement } from '../../trelliskit/form/agreement';
import { TextBox } from '../../trelliskit/form/textBox';
import { busy, show } from '../../trelliskit/overlay';
import { ListSheet } from '../../trelliskit/overlay/pickers';
import { PhotoGrid, sendAttachments, usePhotos } from '../../trelliskit/photos';
import { call, tell } from '../../trelliskit/request';
import { timeStamp } from '../../trelliskit/rules/dates';
import { eachOf, fieldsOf, textOf } from '../../trelliskit/rules/json';
import { money, withCents } from '../../trelliskit/rules/money';
import { hasEmoji, personText } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { useHostEvent, useMount, useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Button } from '../../trelliskit/views';
import { Facts } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { basicsPrice, type NursingServiceInfo } from '../service';
import { formTotal, type HomeVisitForm, orderOf, readSaved } from './order';
import { type Answered, addressOf, attached, isNeeded, isShown, loadQuestionnaires } from './questionnaires';
import { pickServiceTime } from './time';

const MOST_PHOTOS = 10;

type Field =
  'member' | 'address' | 'time' | 'questionnaire' | 'clearMind' | 'accompanied' | 'illness' | 'agreement';

/** The application for a nurse's visit: who needs it, where, when and for what. */
export function ReservationServicePage({ route }: ScreenProps<'ReservationServicePage'>) {
  const { serviceInfo: service } = route.params;
  const open = useOpen();
  const faults = useFaults<Field>();
  const photos = usePhotos(MOST_PHOTOS);
  const [reserveId] = useState(timeStamp);
  const [form, setForm] = useState<HomeVisitForm>({
    time: '',
    clearMind: '',
    accompanied: '',
    illnessDesc: '',
  });
  /** The answers of each member: who goes back to an earlier choice finds them again. */
  const [answers, setAnswers] = useState<Readonly<Record<string, Answered>>>({});
  const [visits, setVisits] = useState<readonly object[]>([]);
  const [agreed, setAgreed] = useState(false);
  const holdsUp = useMissing();
  useHeader({ title: `${service.serviceName}上门申请` });

  const { member, address, assess, options } = form;
  const change = (part: Partial<HomeVisitForm>) => setForm(known => ({ ...known, ...part }));
  const takeMember = (chosen?: MemberInfo) =>
    setForm(known => {
      if (known.member?.pid === chosen?.pid) return { ...known, member: chosen };
      // Assessments and visits are of one patient alone.
      setVisits([]);
      return { ...known, member: chosen, assess: undefined };
    });
  const questionnaires = useLoad(loadQuestionnaires, []);
  const keyOf = (at: number) => `${member?.pid} ${at}`;

  useMount(() => {
    const { app, userId } = variables;
    call(consults.GetMemberList, { app, userId }, { read: eachOf(readMember) }).then(answer => {
      if (!answer.ok) return tell(answer, '无法连接网络，请稍候重试');
      const holder = answer.data?.filter(known => isHolder(known) && known.bindCardFlag === '1').at(-1);
      if (holder) setForm(known => (known.member ? known : { ...known, member: holder }));
    });
    return undefined;
  });
  useHostEvent('接收病历', selection =>
    setVisits(relatedRecords(selection).flatMap(({ isVisit, sent }) => (isVisit ? [sent] : []))),
  );

  const fillIn = (at: number) => {
    const item = questionnaires.data?.[at];
    if (!item || faults.found([['member', !member, '请选择咨询人']]) || !member) return;
    const known = answers[keyOf(at)];
    const pageAddress = known?.questionUrl ?? addressOf(item, at, member.pid, reserveId);
    open('Questionnaire', {
      title: item.questionTitle,
      address: pageAddress,
      filled: !!known,
      done: told =>
        setAnswers(others => ({
          ...others,
          [keyOf(at)]: {
            questionUrl: pageAddress,
            surveyResultId: textOf(fieldsOf(told.data).surveyResultId) || (known?.surveyResultId ?? ''),
          },
        })),
    });
  };

  const submit = useSubmit(async () => {
    const illness = form.illnessDesc.trim();
    const asked = questionnaires.data ?? [];
    if (faults.found([['member', !member, '请选择咨询人']]) || !member) return;
    if (await holdsUp(member)) return;
    const isIncomplete = faults.found([
      ['address', !address, '请选择服务地址'],
      ['time', !form.time, '请选择服务时间'],
      ['questionnaire', asked.some((item, at) => isNeeded(item) && !answers[keyOf(at)]), '请填写调查问卷'],
      ['clearMind', !form.clearMind, '请勾选确认是否神志清醒'],
      ['accompanied', !form.accompanied, '请勾选确认是否有人陪护'],
      ['illness', !illness, '请填写症状描述'],
      ['illness', illness.length < 10, '请输入10~400字病情描述'],
      ['illness', hasEmoji(illness), '症状描述不能包含表情符'],
      ['agreement', !agreed, '请勾选护理服务知情同意书'],
    ]);
    if (isIncomplete) return;
    const filledIn = asked.flatMap((item, at) => {
      const answer = answers[keyOf(at)];
      return answer ? [attached(item, answer)] : [];
    });
    const sum = formTotal(service, form);
    const attachIds = photos.photos.length
      ? await sendAttachments(photos.photos, consults.nurseUploadattach)
      : [];
    if (!attachIds) return;
    const fields = orderOf(service, form, attachIds, visits, filledIn);
    const saved = await busy(call(consults.Savenursingorder, fields, { read: readSaved }), '正在提交');
    if (!saved.ok) return tell(saved, '无法连接网络，请稍候重试');
    if (!saved.data) return tell({ ok: false, code: '0', message: '' });
    const { orderId, payTimeOutSecond, paymentPayWay, totalFree } = saved.data;
    const params = {
      orderId,
      payTimeOut: payTimeOutSecond,
      costType: '1',
      serviceInfoArr: [
        { serviceName: '服务项目', serviceInfo: service.serviceName },
        { serviceName: '支付金额', serviceInfo: withCents(sum) || totalFree },
      ],
    };
    const isFree = paymentPayWay === '2' || (totalFree && Number(totalFree) <= 0) || sum <= 0;
    // The form is never seen again once its order is made.
    if (isFree) open('SuccessApplication', { params }, { instead: true });
    else open('PayServiceViewPage', { params, isFromSubmitPage: '1' }, { instead: true });
  });

  return (
    <FormPage
      foot={
        <View style={styles.foot}>
          <Pressable
            style={styles.sum}
            onPress={() => showFees(service, form)}
            accessibilityRole="button"
            accessibilityLabel={`费用明细 ${money(formTotal(service, form))}`}
          >
            <Text style={styles.amount}>{money(formTotal(service, form)) || '--'}</Text>
            <View style={styles.more}>
              <Text style={styles.note}>费用明细</Text>
              <ChevronUp size={14} color={colors.third} />
            </View>
          </Pressable>
          <View style={styles.next}>
            <Button text="提交申请" kind="main" wide press={submit} />
          </View>
        </View>
      }
    >
      <FormGroup>
        <FormRow
          label="服务用户"
          star
          value={member && personText(member.name, member.sex, member.age)}
          press={() => open('SelectCounseltantsPage', { callBack: takeMember })}
          fault={faults.at('member')}
        />
        <View>
          <FormRow
            label="服务地址"
            star
            value={address?.address}
            press={() =>
              open('ConsigneeAddressListPage', {
                titleName: '服务',
                chosen: address,
                callBack: chosen => change({ address: chosen }),
              })
            }
            fault={faults.at('address')}
          />
          <Text style={styles.remark}>
            护士往返交通费由第三方地图服务根据当前路况计算所得，费用可能有所差异，以预约时计算结果为准。
          </Text>
        </View>
        <View>
          <FormRow
            label="服务时间"
            star
            value={form.time}
            hint="时间范围8:00~18:00"
            press={async () => {
              const time = await pickServiceTime(form.time);
              if (time) change({ time });
            }}
            fault={faults.at('time')}
          />
          <Text style={styles.remark}>
            <Text style={styles.urgent}>护理服务需提前24小时预约。</Text>
            {
              '\n若该时间内暂无法安排护士服务，将于订单提交后24小时内给您致电沟通，具体服务时间以平台通知为准。'
            }
          </Text>
        </View>
      </FormGroup>
      <FormGroup fault={faults.at('questionnaire')?.text}>
        {questionnaires.failed && (
          <FormRow label="调查问卷" value="加载失败，点击重试" press={questionnaires.reload} />
        )}
        {questionnaires.data?.map(
          (item, at) =>
            isShown(item) && (
              <FormRow
                key={item.questionTitle}
                label={item.questionTitle}
                star={isNeeded(item)}
                kind="ends"
                value={answers[keyOf(at)] && '（已填写）'}
                hint="（未填写）"
                required={isNeeded(item)}
                press={() => fillIn(at)}
              />
            ),
        )}
        <YesNoRow
          label="神志清醒"
          star
          selected={form.clearMind}
          choose={clearMind => change({ clearMind })}
          fault={faults.at('clearMind')}
        />
        <YesNoRow
          label="有人陪护"
          star
          selected={form.accompanied}
          choose={accompanied => change({ accompanied })}
          fault={faults.at('accompanied')}
        />
        <FormRow
          label="关联护理服务评估单"
          kind="ends"
          value={assess && `住院号:${assess.inpNo}`}
          press={() => {
            if (faults.found([['member', !member, '请选择咨询人']]) || !member) return;
            open('ChooseEvaluationRecordPage', {
              patient: member,
              chosen: assess,
              callBack: chosen => change({ assess: chosen }),
            });
          }}
        />
      </FormGroup>
      <FormGroup>
        <View>
          <TextBox
            label="症状描述"
            star
            filled
            hint="请详细描述您的疑问或症状，疾病和身体情况。（10-200字）....."
            max={200}
            over="病情述不能超过200个字符！"
            value={form.illnessDesc}
            change={illnessDesc => change({ illnessDesc })}
            fault={faults.at('illness')}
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
      <FormGroup>
        <FormRow
          label="基础护理耗材包"
          kind="amount"
          value={money(basicsPrice(service))}
          press={() => open('ChooseBasicPackagePage', { item: service, basicPrice: basicsPrice(service) })}
        />
        <FormRow
          label="操作技术费"
          kind="amount"
          value={`¥${service.price}`}
          press={() => open('CostConsumablesPackagePage', { item: service })}
        />
        <FormRow
          label="拓展护理耗材包"
          kind="amount"
          value={options && money(options.totalPrice)}
          press={() =>
            open('ChooseConsumablesPackagePage', {
              item: service,
              consumableArr: options?.consumableArr ?? [],
              callBack: chosen => change({ options: chosen }),
            })
          }
        />
      </FormGroup>
      <Agreement
        to="《护理服务知情同意书》"
        read={() => open('AgreementLetterPage', { callBack: () => setAgreed(true) })}
        agreed={agreed}
        change={setAgreed}
        fault={faults.at('agreement')}
      />
    </FormPage>
  );
}

/** What the amount is made up of, and what the nurse's way will cost. */
function showFees(service: NursingServiceInfo, form: HomeVisitForm) {
  const { options, address } = form;
  const traffic = textOf(address?.trafficFree);
  const fees = [
    ['出诊费：', service.visitPrice],
    ['操作技术费：', service.price],
    ['基础护理耗材：', basicsPrice(service).toFixed(2)],
    ['拓展护理耗材：', options?.totalPrice.toFixed(2)],
    ['护士往返交通费用：', Number(traffic) ? traffic : ''],
  ] as const;
  show(
    close => (
      <ListSheet title="·费用明细" close={close}>
        <View style={styles.fees}>
          <Facts facts={fees} kind="ends" />
          <Text style={styles.urgent}>·注：护士往返交通费需要与实际为准，与护士进行线下结算</Text>
        </View>
        <View style={styles.total}>
          <Text>总计：</Text>
          <Total sum={formTotal(service, form)} />
        </View>
      </ListSheet>
    ),
    { from: 'bottom', outside: close => close() },
  );
}

function Total({ sum }: { sum: number }) {
  const { ink } = usePalette();
  return <Text style={[styles.amount, { color: ink }]}>{money(sum) || '--'}</Text>;
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  sum: { flexShrink: 1, minHeight: 44, justifyContent: 'center' },
  amount: { fontSize: 20, lineHeight: 26, fontWeight: 'bold' },
  more: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  next: { flexGrow: 1, marginLeft: 'auto', maxWidth: 220 },
  remark: { marginTop: -8, paddingBottom: 12, fontSize: 13, lineHeight: 20, color: colors.third },
  urgent: { fontSize: 13, lineHeight: 20, color: colors.warning },
  note: { fontSize: 13, lineHeight: 20, color: colors.third },
  photos: { paddingBottom: 16, gap: 12 },
  fees: { padding: 16, paddingTop: 4, gap: 4 },
  total: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 16,
    backgroundColor: colors.page,
  },
});
