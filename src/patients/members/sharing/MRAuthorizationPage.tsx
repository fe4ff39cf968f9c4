import { useState } from 'react';
import { FormGroup, FormPage, NextStep, SwitchRow } from '../../../trelliskit/form';
import { ask, busy, toast } from '../../../trelliskit/overlay';
import { call, tell } from '../../../trelliskit/request';
import { isSameValue, listOf, readJson, recordOf, textOf } from '../../../trelliskit/rules/json';
import { closeService } from '../../../trelliskit/screens/closeService';
import { useHeader } from '../../../trelliskit/screens/header';
import { useSubmit } from '../../../trelliskit/screens/hooks';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useLeave } from '../../../trelliskit/screens/navigation';
import { launchText, variables } from '../../../trelliskit/session';
import { EmptyView, Loaded } from '../../../trelliskit/views/states';
import { members } from '../../operations';
import type { MemberInfo } from '../member';

const ON = '1';
const OFF = '2';

/** A hospital that may show the member's records; what else it carries goes back as it came. */
interface SharingHospital {
  hospitalName: string;
  status: string;
}

const readSharing = recordOf({ authStatus: textOf, hospitalCaseAuthVoList: listOf<SharingHospital> });
type Sharing = ReturnType<typeof readSharing>;

/** Lets hospitals show a member's records of other hospitals, all in all and one by one. */
export function MRAuthorizationPage({ route }: ScreenProps<'MRAuthorizationPage'>) {
  const listed = route.params;
  const byHost = launchText('authoPage') === 'authoSwitchList';
  const member = byHost ? readJson<MemberInfo>(variables.patientInfo) : listed;
  return member?.idNo || member?.cardNo ? <SharingOf member={member} /> : <UnknownMember />;
}

const TITLE = '跨院病历授权';

function UnknownMember() {
  useHeader({ title: TITLE });
  return <EmptyView title="未能获取到成员信息" text="请返回后重新进入" />;
}

function SharingOf({ member }: { member: MemberInfo }) {
  const { idNo, cardNo: patientId, name: patientName } = member;
  const { hospitalNo, userId, mobile } = variables;
  const who = { hospitalNo, userId, mobile, patientId, patientName };
  /** What the platform has taken from here since it was last asked. */
  const [taken, setTaken] = useState<Partial<Sharing>>({});
  /** The hospitals as they are switched here. They count once they are saved. */
  const [switched, setSwitched] = useState<SharingHospital[]>();
  const sharing = useLoad(async () => {
    const answer = await call(members.queryauth, { ...who, idNo }, { read: readSharing });
    if (answer.ok) {
      setTaken({});
      setSwitched(undefined);
    }
    return answer;
  }, [idNo, patientId]);
  const { authStatus = OFF, hospitalCaseAuthVoList: known = [] } = { ...sharing.data, ...taken };
  const isOn = authStatus === ON;
  const hospitals = switched ?? known;
  const isUnsaved = isOn && !isSameValue(hospitals, known);

  const switchAll = useSubmit(async (on: boolean) => {
    const wanted = on ? ON : OFF;
    const answer = await busy(call(members.updateauthstatus, { ...who, authStatus: wanted }));
    if (!answer.ok) return tell(answer);
    if (!Number(answer.data)) return toast('设置失败');
    setTaken(before => ({ ...before, authStatus: wanted }));
    toast(on ? '已开启授权' : '已关闭授权');
    if (on) await busy(sharing.reload());
  });

  const switchOne = (changed: SharingHospital, on: boolean) =>
    setSwitched(
      hospitals.map(hospital => (hospital === changed ? { ...hospital, status: on ? ON : OFF } : hospital)),
    );

  const saveHospitals = async () => {
    const answer = await busy(
      call(members.saveauth, {
        id: '',
        authId: '',
        serviceCode: '',
        hospitalCaseAuthDtoList: hospitals,
        ...who,
        idNo,
        authTerm: '01',
        valSDate: '',
        valEDate: '',
      }),
    );
    const saved = answer.ok && !!Number(answer.data);
    if (saved) setTaken(before => ({ ...before, hospitalCaseAuthVoList: hospitals }));
    if (!answer.ok) tell(answer);
    else toast(saved ? '保存授权成功' : '保存授权失败');
    return saved;
  };
  const save = useSubmit(async () => {
    if (!isOn) toast('请先开启院外病历授权');
    else if (!hospitals.length) toast('授权医院不可为空');
    else await saveHospitals();
  });

  const leave = useLeave();
  const leaveUnsaved = useSubmit(async () => {
    const text = '您选择的授权医院还没有保存，离开后不会生效。';
    const pressed = await ask({ title: '提示', text, buttons: ['离开', '保存授权'] });
    const mayLeave = pressed === 0 || (pressed === 1 && (await saveHospitals()));
    if (mayLeave && !leave()) closeService();
  });
  useHeader({ title: TITLE, subtitle: patientName, back: isUnsaved ? leaveUnsaved : undefined });

  return (
    <Loaded load={sharing}>
      {() => (
        <FormPage foot={<NextStep text="保存授权" press={save} />}>
          <FormGroup>
            <SwitchRow
              label="院外病历授权"
              hint={isOn ? '请选择可以查看病历的医院，再保存授权' : undefined}
              on={isOn}
              change={switchAll}
            />
          </FormGroup>
          {isOn && hospitals.length > 0 ? (
            <FormGroup title="本市电子病历共享医院">
              {hospitals.map((hospital, index) => (
                <SwitchRow
                  // biome-ignore lint/suspicious/noArrayIndexKey: two branches may share a name
                  key={index}
                  label={hospital.hospitalName}
                  on={String(hospital.status) === ON}
                  change={on => switchOne(hospital, on)}
                />
              ))}
            </FormGroup>
          ) : (
            <EmptyView text={isOn ? undefined : '开启院外病历授权后，可以选择授权的医院'} />
          )}
        </FormPage>
      )}
    </Loaded>
  );
}
