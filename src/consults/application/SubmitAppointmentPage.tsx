import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import type { MemberInfo } from '../../patients';
import {
  Choice,
  Field,
  FormGroup,
  FormPage,
  FormRow,
  Label,
  useFaults,
  YesNoRow,
} from '../../trelliskit/form';
import { Choices } from '../../trelliskit/form/choices';
import { TextBox } from '../../trelliskit/form/textBox';
import { ask, busy, toast } from '../../trelliskit/overlay';
import { PhotoGrid, sendAttachments, usePhotos } from '../../trelliskit/photos';
import { call, tell } from '../../trelliskit/request';
import { numberOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { hasEmoji, personText } from '../../trelliskit/rules/text';
import { useHeader } from '../../trelliskit/screens/header';
import { useHostEvent, useMount, useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { launchText, variables } from '../../trelliskit/session';
import { Button } from '../../trelliskit/views';
import { StaleNote } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { useShowVisits } from '../home/tabs';
import { useMissing } from '../members/missing';
import { consults } from '../operations';
import { enterNewRoom } from '../payment/room';
import {
  type ApplicationForm,
  attachmentsOf,
  consultApplication,
  consultTypeOf,
  isFreeAppointment,
  orderOf,
  visitTimeOf,
} from './order';
import { hasQuestionnaire, knowsPatient, needsQuestionnaire, readPurposes } from './purposes';
import { QuestionnaireRow } from './QuestionnaireRow';
import { RelatedRecords } from './RelatedRecords';
import { joinedDiagnosis, type RelatedRecord, relatedRecords } from './records';
import { useQuestionnaires } from './useQuestionnaires';

/** The department of nucleic acid tests, whose visits aren't follow-ups. */
const TEST_DEPARTMENT = '100076';

const CONFIRMATION = '请确认您的本次就诊为复诊，并确保提交的资料真实，否则产生的后果自行承担';

const readOrder = recordOf({ billPayStatus: textOf, furthConsultOrderId: textOf, payTimeout: numberOf });

type Question = 'member' | 'allergies' | 'purpose' | 'illness' | 'agreement';

/** The application for a consultation: who is ill, what the doctor should know, and when it is. */
export function SubmitAppointmentPage({ route }: ScreenProps<'SubmitAppointmentPage'>) {
  const { docDetailInfo: doctor, visitInfo, price, callBack } = route.params;
  const isTest = doctor.deptCode === TEST_DEPARTMENT;
  const open = useOpen();
  const leave = useLeave();
  const showVisits = useShowVisits();
  const { ink } = usePalette();
  const faults = useFaults<Question>();
  const photos = usePhotos(3);
  const questionnaires = useQuestionnaires();
  const [member, setMember] = useState<MemberInfo>();
  const [records, setRecords] = useState<readonly RelatedRecord[]>([]);
  const [answers, setAnswers] = useState({
    isAllergies: '0',
    allergiesDesc: '',
    specailSlowFlag: '0',
    illnessDesc: '',
  });
  /** What the records have put into the description; the patient's own words stay. */
  const [suggested, setSuggested] = useState('');
  const [purposeIndex, setPurposeIndex] = useState(0);
  const [agreed, setAgreed] = useState(false);
  const holdsUp = useMissing();
  useHeader({ title: isTest ? '就诊申请' : '复诊申请' });
  useMount(() => callBack);

  const purposes = useLoad(
    () => call(consults.NucleicPurpose, { hospitalNo: variables.hospitalNo }, { read: readPurposes }),
    [],
  );
  const purpose = purposes.data?.[purposeIndex];
  const questionnaire = member && purpose && questionnaires.of(member.pid, purpose.visitPurpose);
  const form: ApplicationForm = { ...answers, member, records, purpose, questionnaire };
  const change = (part: Partial<typeof answers>) => setAnswers(known => ({ ...known, ...part }));

  const takeRecords = (next: readonly RelatedRecord[]) => {
    const diagnosis = joinedDiagnosis(next).slice(0, 400);
    setRecords(next);
    if (!answers.illnessDesc || answers.illnessDesc === suggested) {
      change({ illnessDesc: diagnosis });
      setSuggested(diagnosis);
    }
  };
  useHostEvent('接收病历', selection => {
    takeRecords(relatedRecords(selection));
    leave('RootRecord');
  });
  const chooseMember = () =>
    open('SelectCounseltantsPage', {
      callBack: chosen => {
        faults.clear();
        // Records are of one patient alone.
        if (chosen?.pid !== member?.pid) takeRecords([]);
        setMember(chosen);
      },
    });
  const chooseRecords = () => {
    if (member?.relationship !== '本人') return toast('目前只支持查看或选择本人病历');
    open('RootRecord', { pid: member.pid, sourceModule: '1', acidAssay: isTest ? '0' : '' });
  };
  const fillIn = useSubmit(async () => {
    if (!purpose) return;
    if (!member) return toast('请选择咨询人');
    const { pid } = member;
    const { hospitalNo, mobile } = variables;
    const place = knowsPatient(purpose)
      ? await busy(call(consults.SelectPatientList, { hospitalNo, patientId: pid }))
      : undefined;
    if (place && !place.ok) tell(place);
    const { questionUrl, questionName, visitPurpose } = purpose;
    const name = encodeURIComponent(questionName);
    const address = `${questionUrl}${pid}/${launchText('app')}/1/${name}/${questionnaires.cacheQuestionId}`;
    open('Questionnaire', {
      title: questionName,
      address,
      filled: !!questionnaire,
      patientInfo: place?.ok ? { ...member, place: place.data, mobile } : undefined,
      done({ functionName, value }) {
        const result = { questionStatus: '已填写', questionUrl: address } as const;
        questionnaires.keep(pid, visitPurpose, functionName ? { ...result, rowDatas: value } : result);
      },
    });
  });

  const submit = useSubmit(async () => {
    const { isAllergies, allergiesDesc, illnessDesc } = answers;
    const [allergies, illness] = [allergiesDesc.trim(), illnessDesc.trim()];
    const isAllergic = isAllergies === '1';
    if (faults.found([['member', !member, '请选择咨询人']]) || !member) return;
    if (await holdsUp(member)) return;
    const isIncomplete = faults.found([
      ['allergies', isAllergic && !allergies, '请填写过敏史描述'],
      ['allergies', isAllergic && allergies.length < 2, '请输入2~20字过敏史描述'],
      ['allergies', isAllergic && hasEmoji(allergies), '过敏史描述不能包含表情符'],
      ['purpose', !!purpose && needsQuestionnaire(purpose) && !questionnaire, '请填写调查问卷'],
      ['illness', !illness, '请填写病情描述'],
      ['illness', illness.length < 5, '请输入5~400字病情描述'],
      ['illness', hasEmoji(illness), '病情描述不能包含表情符'],
      ['agreement', !agreed, CONFIRMATION],
    ]);
    if (isIncomplete) return;
    const application = consultApplication(form, doctor, visitInfo);
    const attachIds = photos.photos.length ? await sendAttachments(photos.photos, consults.Uploadattach) : [];
    if (!attachIds) return;
    const order = await busy(
      call(consults.AddOrderConsult, orderOf(application, attachIds, form), { read: readOrder }),
      '正在提交',
    );
    if (!order.ok) return tell(order);
    const { billPayStatus, furthConsultOrderId: consultOrderId = '', payTimeout = 0 } = order.data ?? {};
    const room = { ...application, attachs: await attachmentsOf(photos.photos) };
    if (billPayStatus === '2') return enterNewRoom(room, consultOrderId, doctor.dUserId, showVisits, true);
    open(
      'PaymentAppointmentPage',
      {
        docDetailInfo: doctor,
        visitInfo,
        chatModel: room,
        consultOrderId,
        payOutTimeTotal: payTimeout,
        visitTime: visitTimeOf(visitInfo),
        consultType: consultTypeOf(visitInfo),
      },
      { instead: true },
    );
  });

  const foot = isFreeAppointment(price) ? (
    <Button text="提交" kind="main" wide press={submit} />
  ) : (
    <View style={styles.ways}>
      <View style={styles.narrow}>
        <Button text="医保支付" kind="quiet" wide press={() => toast('敬请期待！')} />
      </View>
      <View style={styles.wide}>
        <Button text="自费支付" kind="main" wide press={submit} />
      </View>
    </View>
  );
  return (
    <FormPage foot={foot}>
      <FormGroup>
        <FormRow
          star
          strong
          kind="ends"
          label={isTest ? '就诊人' : '复诊人'}
          value={member && personText(member.name, member.sex, member.age)}
          press={chooseMember}
          fault={faults.at('member')}
        />
      </FormGroup>
      {member && (
        <RelatedRecords
          title={isTest ? '本次就诊相关的就诊记录' : '本次复诊相关的就诊记录'}
          records={records}
          choose={chooseRecords}
          remove={record => takeRecords(records.filter(other => other !== record))}
        />
      )}
      <FormGroup>
        <View>
          <YesNoRow
            star
            strong
            label="是否有过敏史"
            selected={answers.isAllergies}
            choose={isAllergies => change({ isAllergies })}
          />
          {answers.isAllergies === '1' && (
            <View style={styles.belowQuestion}>
              <TextBox
                label="过敏史描述"
                hint="过敏史描述（2~20字）"
                max={20}
                over="过敏史描述不能超过20个字符！"
                value={answers.allergiesDesc}
                change={allergiesDesc => change({ allergiesDesc })}
                fault={faults.at('allergies')}
              />
            </View>
          )}
        </View>
      </FormGroup>
      <FormGroup>
        <View>
          <Label star strong text="本次就诊是否属于门特门慢范围疾病" style={styles.question} />
          <YesNoRow
            label="（最终以医生核准为实）"
            about="门特门慢"
            selected={answers.specailSlowFlag}
            choose={specailSlowFlag => change({ specailSlowFlag })}
          />
        </View>
      </FormGroup>
      {purposes.failed && !purposes.data && (
        <StaleNote failed={purposes.failed} retry={purposes.reload} loading={purposes.loading} />
      )}
      {purpose && (
        <FormGroup>
          <View>
            <Label star strong text="就诊目的" style={styles.question} />
            <View style={styles.purposes}>
              <Choices
                label="就诊目的"
                options={(purposes.data ?? []).map(({ visitPurpose }, index) => ({
                  label: visitPurpose,
                  value: String(index),
                }))}
                selected={String(purposeIndex)}
                choose={index => setPurposeIndex(Number(index))}
              />
            </View>
          </View>
          {hasQuestionnaire(purpose) && (
            <Field fault={faults.at('purpose')}>
              <QuestionnaireRow
                name={purpose.questionName}
                status={questionnaire?.questionStatus}
                star={needsQuestionnaire(purpose)}
                press={fillIn}
              />
            </Field>
          )}
        </FormGroup>
      )}
      <FormGroup>
        <View>
          <View style={styles.illness}>
            <Label star strong text="病情描述及续方要求" />
            <Pressable hitSlop={12} onPress={explainIllness} accessibilityRole="button">
              <Text style={[styles.explain, { color: ink }]}>如何描述？</Text>
            </Pressable>
          </View>
          <TextBox
            label="病情描述"
            hint="请描述发病信息、主要症状、治疗经过、目前状况、及续方要求（5~400字）....."
            max={400}
            over="病情描述不能超过400个字符！"
            value={answers.illnessDesc}
            change={illnessDesc => change({ illnessDesc })}
            fault={faults.at('illness')}
          />
        </View>
      </FormGroup>
      <FormGroup>
        <View style={styles.photos}>
          <Text style={styles.hint}>
            上传化验单、检查资料、处方单、患处照片或其他疾病描述相关资料（最多支持3张）
          </Text>
          <PhotoGrid {...photos} />
          <Text style={styles.hint}>*照片仅医生和自己可见</Text>
        </View>
      </FormGroup>
      <Field fault={faults.at('agreement')}>
        <Choice alone text={CONFIRMATION} chosen={agreed} choose={() => setAgreed(!agreed)} />
      </Field>
    </FormPage>
  );
}

const explainIllness = () =>
  void ask({
    title: '如何描述？',
    text: '请描述您的疾病名称或症状，患病时间，做过何种检查，用药情况，目前病情是加重还是缓解？描述越详细，医生掌握病情越精准。\n\n【例】本人36岁，萎缩性胃炎，前年做胃镜检查出来的，最近也去医院做了个胃镜检查（报告单见照片），吃了点药，稍有好转，我应该继续吃药吗？',
    buttons: ['知道了'],
    outside: 0,
  });

const styles = StyleSheet.create({
  ways: { flexDirection: 'row', gap: 12 },
  narrow: { width: 112 },
  wide: { flex: 1 },
  question: { paddingTop: 15 },
  belowQuestion: { marginTop: -8 },
  purposes: { flexDirection: 'row', paddingBottom: 4 },
  illness: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, paddingTop: 15 },
  explain: { lineHeight: 22, fontWeight: '600' },
  photos: { paddingVertical: 16, gap: 12 },
  hint: { fontSize: 14, lineHeight: 20, color: colors.second },
});
