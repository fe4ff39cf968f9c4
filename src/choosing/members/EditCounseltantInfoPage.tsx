import { useState } from 'react';
import { Keyboard } from 'react-native';
import {
  clearedUp,
  documentsOf,
  HOLDER,
  type IdDocument,
  isFaultyNumber,
  isIdentityLocked,
  loadDetail,
  type MemberInfo,
  members,
  RESIDENT_ID,
  tidyIdNo,
  toldByNumber,
} from '../../patients';
import { FormGroup, FormPage, FormRow, MoreRow, NextStep, useFaults } from '../../trelliskit/form';
import { BirthdayPicker, RelationshipPicker, SexPicker } from '../../trelliskit/form/person';
import { answerWith } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { isLost } from '../../trelliskit/rules/answer';
import { dayIn } from '../../trelliskit/rules/dates';
import { isSameValue } from '../../trelliskit/rules/json';
import { ageOn, ageText, sexText } from '../../trelliskit/rules/person';
import { hasEmoji } from '../../trelliskit/rules/text';
import { UNSAVED, useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { Notice } from '../../trelliskit/views';
import { correctsWholeMember } from '../rules';

/** Corrects a member on the way to choosing one. */
export function EditCounseltantInfoPage({ route }: ScreenProps<'EditCounseltantInfoPage'>) {
  const { service, tell } = useService();
  const { item, callBack } = route.params;
  useHeader({ title: '个人信息' });
  useMount(() => changes.on(callBack)); // also when nobody knows what has come of it
  const member = useLoad(async () => {
    const answer = await loadDetail(service, item.pid);
    if (isLost(answer)) return answer;
    if (!answer.ok) tell(answer); // what the list knows can still be corrected
    return answerWith({ ...item, ...(answer.ok && answer.data) });
  }, [item.pid]);
  return <Loaded load={member}>{known => <Corrections member={known} />}</Loaded>;
}

interface Person {
  name: string;
  relationship: string;
  sex: string;
  birthday: string;
  documents: readonly IdDocument[];
}

const toldBy = ({ idType, idNo = '' }: IdDocument) => toldByNumber(idType, idNo);

/** What the platform knows of a member; where it doesn't know, his number does. */
function personOf(member: MemberInfo): Person {
  const documents = documentsOf(member);
  const told = documents.map(toldBy).filter(Boolean).at(-1);
  const { name, relationship, sex, birthday } = member;
  return {
    name,
    relationship: relationship || HOLDER,
    sex: (sexText(sex) && sex) || told?.sex || '',
    birthday: dayIn(birthday || told?.birthday || ''),
    documents,
  };
}

/** The request takes one document, a resident's number, except where it takes all that is known. */
function correctionOf(
  { service, launch }: Service,
  { pid }: MemberInfo,
  { name, relationship, sex, birthday, documents }: Person,
) {
  const { app, userId, plat } = launch;
  const common = { app, userId, plat, headIcon: '', name, pid, relationship };
  if (correctsWholeMember(service)) return { ...common, sex, birthday, authenticatedIdNos: documents };
  const resident = documents.filter(({ idType, idNo }) => idType === RESIDENT_ID && idNo).at(-1);
  return { ...common, ...(resident && { idNo: resident.idNo, idType: RESIDENT_ID }) };
}

function Corrections({ member }: { member: MemberInfo }) {
  const { service, send, tell, host, toast } = useService();
  const leave = useLeave();
  const [start] = useState(() => personOf(member));
  const [person, setPerson] = useState(start);
  const [showsAll, setShowsAll] = useState(false);
  const faults = useFaults<'name' | 'sex' | 'birthday' | `document${number}`>(person);
  useHeader({ title: '个人信息', loses: !isSameValue(person, start) && UNSAVED });
  const { name, relationship, sex, birthday, documents } = person;
  const isLocked = isIdentityLocked(member);
  const byHand = correctsWholeMember(service) && member.idTypeEditFlag === '1'; // what isn't sent can't be changed either
  const listed = showsAll ? documents : documents.slice(0, 1);
  const isTyped = ({ status }: IdDocument) => !isLocked && status !== '1';

  const change = (part: Partial<Person>) => setPerson(known => ({ ...known, ...part }));
  const typeNumber = (document: IdDocument, text: string) => {
    const idType = document.idType || RESIDENT_ID;
    const typed = { ...document, idType, idNo: tidyIdNo(text, idType) };
    change({ ...toldBy(typed), documents: documents.map(other => (other === document ? typed : other)) });
  };

  const save = useSubmit(async () => {
    Keyboard.dismiss();
    const isFaulty = faults.found([
      ['name', !name.trim(), '请填写姓名'],
      ['name', !isLocked && hasEmoji(name), '姓名中不能包含特殊字符'],
      ['birthday', byHand && !birthday, '请选择出生年月日'],
      ['sex', byHand && !sex, '请选择性别'],
      ...listed.flatMap((document, at) => {
        const { idType, idNo = '' } = document;
        return [
          [`document${at}`, isTyped(document) && !idNo, '请填写证件号码'],
          [
            `document${at}`,
            isTyped(document) && isFaultyNumber(idType, idNo),
            '身份证号码错误，请核对后重试',
          ],
        ] as const;
      }),
    ]);
    if (isFaulty) return;
    const news = () => host.send('changeMemberInfoList', 'changeMember');
    const answer = await clearedUp(
      service,
      send(members.EditPatient, correctionOf(service, member, person), { news }),
    );
    if (!answer.ok) return tell(answer);
    toast('修改成功!', { place: 'bottom' }); // not over the form that may be next
    leave();
  });

  return (
    <FormPage foot={<NextStep text="保存" press={save} />}>
      <Notice>绑卡成功（或认证成功）后姓名、身份证不可修改</Notice>
      <FormGroup>
        <FormRow
          label="姓名"
          value={name}
          change={isLocked ? undefined : text => change({ name: text })}
          max={20}
          fault={faults.at('name')}
        />
        {listed.map((document, at) => (
          <FormRow
            // biome-ignore lint/suspicious/noArrayIndexKey: a document is its place
            key={at}
            label={document.idTypeName?.trim() ?? ''}
            value={document.idNo}
            change={isTyped(document) ? text => typeNumber(document, text) : undefined}
            hint={isTyped(document) ? undefined : '无'}
            autoCapitalize="characters"
            fault={faults.at(`document${at}`)}
          />
        ))}
        <BirthdayPicker
          birthday={birthday}
          editable={byHand}
          choose={day => change({ birthday: day })}
          fault={faults.at('birthday')}
        />
        <SexPicker
          sex={sex}
          editable={byHand}
          choose={code => change({ sex: code })}
          fault={faults.at('sex')}
        />
        <FormRow
          label="年龄"
          value={ageText(ageOn(birthday) ?? member.age, birthday)}
          hint="由出生年月日得出"
        />
      </FormGroup>
      {correctsWholeMember(service) && listed.length < documents.length && (
        <MoreRow text="更多证件类型" press={() => setShowsAll(true)} />
      )}
      <FormGroup>
        <RelationshipPicker relationship={relationship} choose={chosen => change({ relationship: chosen })} />
      </FormGroup>
    </FormPage>
  );
}
