import { useState } from 'react';
import { FormGroup, FormPage, NextStep, SwitchRow } from '../../../trelliskit/form';
import { busy, toast } from '../../../trelliskit/overlay';
import { call, tell } from '../../../trelliskit/request';
import { listOf, readJson, recordOf, textOf } from '../../../trelliskit/rules/json';
import { useHeader } from '../../../trelliskit/screens/header';
import { useSubmit } from '../../../trelliskit/screens/hooks';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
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
  useHeader({ title: '跨院病历授权', subtitle: member?.name });
  return member?.idNo || member?.cardNo ? (
    <SharingOf member={member} />
  ) : (
    <EmptyView title="未能获取到成员信息" text="请返回后重新进入" />
  );
}

function SharingOf({ member }: { member: MemberInfo }) {
  const { idNo, cardNo: patientId, name: patientName } = member;
  const { hospitalNo, userId, mobile } = variables;
  const who = { hospitalNo, userId, mobile, patientId, patientName };
  /** What was switched here since the platform last told. */
  const [switched, setSwitched] = useState<Partial<Sharing>>({});
  const sharing = useLoad(async () => {
    const answer = await call(members.queryauth, { ...who, idNo }, { read: readSharing });
    if (answer.ok) setSwitched({});
    return answer;
  }, [idNo, patientId]);
  const { authStatus = OFF, hospitalCaseAuthVoList: hospitals = [] } = { ...sharing.data, ...switched };
  const isOn = String(authStatus) === ON;

  const switchAll = useSubmit(async (on: boolean) => {
    const wanted = on ? ON : OFF;
    const answer = await busy(call(members.updateauthstatus, { ...who, authStatus: wanted }));
    if (!answer.ok) return tell(answer);
    if (!Number(answer.data)) return;
    setSwitched(before => ({ ...before, authStatus: wanted }));
    toast(on ? '已开启授权' : '已关闭授权');
    if (on) await busy(sharing.reload());
  });

  const switchOne = (changed: SharingHospital, on: boolean) =>
    setSwitched({
      ...switched,
      hospitalCaseAuthVoList: hospitals.map(hospital =>
        hospital === changed ? { ...hospital, status: on ? ON : OFF } : hospital,
      ),
    });

  const save = useSubmit(async () => {
    if (!isOn) return toast('请先开启院外病历授权');
    if (!hospitals.length) return toast('授权医院不可为空');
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
    if (!answer.ok) tell(answer);
    else toast(Number(answer.data) ? '保存授权成功' : '保存授权失败');
  });

  return (
    <Loaded load={sharing}>
      {() => (
        <FormPage foot={<NextStep text="保存授权" press={save} />}>
          <FormGroup>
            <SwitchRow label="院外病历授权" on={isOn} change={switchAll} />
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
