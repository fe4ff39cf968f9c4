import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { consults, relatedRecords, useMissing } from '../../consults';
import type { MemberInfo } from '../../patients';
import { isHolder, readMember } from '../../patients';
import { FormGroup, FormPage, FormRow, useFaults, YesNoRow } from '../../trelliskit/form';
import { Agreement } from '../../trelliskit/form/agreement';
import { TextBox } from '../../trelliskit/form/textBox';
import { busy } from '../../trelliskit/overlay';
import { PhotoGrid, sendAttachments, usePhotos } from '../../trelliskit/photos';
import { call, tell } from '../../trelliskit/request';
import { eachOf } from '../../trelliskit/rules/json';
import { hasEmoji, personText } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { useHostEvent, useMount, useSubmit } from '../../trelliskit/screens/hooks';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { FeeRows, FeesFoot } from './fees';
import { type HomeVisitForm, isFree, orderOf, paymentOf, readSaved } from './order';
import { attached, isNeeded, isShown } from './questionnaires';
import { pickServiceTime } from './time';
import { useQuestionnaires } from './useQuestionnaires';

const MOST_PHOTOS = 10;

type Field =
  'member' | 'address' | 'time' | 'questionnaire' | 'clearMind' | 'accompanied' | 'illness' | 'agreement';

/** The application for a nurse's visit: who needs it, where, when and for what. */
export function ReservationServicePage({ route }: ScreenProps<'ReservationServicePage'>) {
  const { serviceInfo: service } = route.params;
  const open = useOpen();
  const faults = useFaults<Field>();
  const photos = usePhotos(MOST_PHOTOS);
  const [form, setForm] = useState<HomeVisitForm>({
    time: '',
    clearMind: '',
    accompanied: '',
    illnessDesc: '',
    visits: [],
  });
  const [agreed, setAgreed] = useState(false);
  const holdsUp = useMissing();
  useHeader({ title: `${service.serviceName}上门申请` });

  const { member, address, assess } = form;
  const change = (part: Partial<HomeVisitForm>) => setForm(known => ({ ...known, ...part }));
  const takeMember = (chosen?: MemberInfo) =>
    setForm(known => {
      const isSame = known.member?.pid === chosen?.pid;
      // Assessments and visits are of one patient alone.
      return { ...known, member: chosen, ...(!isSame && { assess: undefined, visits: [] }) };
    });
  const { questionnaires, failed, reload, fillIn } = useQuestionnaires(member);
  /** What can only be done for somebody; says so while nobody is chosen. */
  const forMember = (work: (patient: MemberInfo) => unknown) => async () => {
    if (!faults.found([['member', !member, '请选择咨询人']]) && member) await work(member);
  };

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
    change({ visits: relatedRecords(selection).flatMap(({ isVisit, sent }) => (isVisit ? [sent] : [])) }),
  );

  const send = async (patient: MemberInfo) => {
    if (await holdsUp(patient)) return;
    const illness = form.illnessDesc.trim();
    const isIncomplete = faults.found([
      ['address', !address, '请选择服务地址'],
      ['time', !form.time, '请选择服务时间'],
      [
        'questionnaire',
        questionnaires.some(({ item, answer }) => isNeeded(item) && !answer),
        '请填写调查问卷',
      ],
      ['clearMind', !form.clearMind, '请勾选确认是否神志清醒'],
      ['accompanied', !form.accompanied, '请勾选确认是否有人陪护'],
      ['illness', !illness, '请填写症状描述'],
      ['illness', illness.length < 10, '请输入10~400字病情描述'],
      ['illness', hasEmoji(illness), '症状描述不能包含表情符'],
      ['agreement', !agreed, '请勾选护理服务知情同意书'],
    ]);
    if (isIncomplete) return;
    const filledIn = questionnaires.flatMap(({ item, answer }) => (answer ? [attached(item, answer)] : []));
    const attachIds = photos.photos.length
      ? await sendAttachments(photos.photos, consults.nurseUploadattach)
      : [];
    if (!attachIds) return;
    const fields = orderOf(service, form, attachIds, filledIn);
    const saved = await busy(call(consults.Savenursingorder, fields, { read: readSaved }), '正在提交');
    if (!saved.ok) return tell(saved, '无法连接网络，请稍候重试');
    if (!saved.data) return tell({ ok: false, code: '0', message: '' });
    const params = paymentOf(service, form, saved.data);
    // The form is never seen again once its order is made.
    if (isFree(service, form, saved.data)) open('SuccessApplication', { params }, { instead: true });
    else open('PayServiceViewPage', { params, isFromSubmitPage: '1' }, { instead: true });
  };
  const submit = useSubmit(forMember(send));

  return (
    <FormPage foot={<FeesFoot service={service} form={form} submit={submit} />}>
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
        {failed && <FormRow label="调查问卷" value="加载失败，点击重试" press={reload} />}
        {questionnaires.map(
          ({ item, answer }, at) =>
            isShown(item) && (
              <FormRow
                key={item.questionTitle}
                label={item.questionTitle}
                star={isNeeded(item)}
                kind="ends"
                value={answer && '（已填写）'}
                hint="（未填写）"
                required={isNeeded(item)}
                press={forMember(patient => fillIn(at, patient))}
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
          press={forMember(patient =>
            open('ChooseEvaluationRecordPage', {
              patient,
              chosen: assess,
              callBack: chosen => change({ assess: chosen }),
            }),
          )}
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
      <FeeRows service={service} form={form} choose={options => change({ options })} />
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

const styles = StyleSheet.create({
  remark: { marginTop: -8, paddingBottom: 12, fontSize: 13, lineHeight: 20, color: colors.third },
  urgent: { fontSize: 13, lineHeight: 20, color: colors.warning },
  note: { fontSize: 13, lineHeight: 20, color: colors.third },
  photos: { paddingBottom: 16, gap: 12 },
});
