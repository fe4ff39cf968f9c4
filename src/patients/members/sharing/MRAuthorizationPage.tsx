import { useState } from 'react';
import { FormGroup, FormPage, SubmitButton, SwitchRow } from '../../../trelliskit/form';
import { listParser, parseJson, recordParser, textOf } from '../../../trelliskit/rules/json';
import { failWithoutData } from '../../../trelliskit/rules/result';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { EmptyView, Loaded, LoadingCanBack } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { memberOperations } from '../../operations';
import { type MemberInfo, parseMember } from '../member';

const ON = '1';
const OFF = '2';

const UNSAVED_HOSPITALS_WARNING = '您选择的授权医院还没有保存，离开后不会生效，确定离开吗？';

const parseSharing = recordParser({
  authStatus: textOf,
  /**
   * The hospitals that the user can authorise. The save request sends each hospital back with all its fields, so the
   * request relies on `recordParser` keeping the fields that are not listed here.
   */
  hospitalCaseAuthVoList: listParser(recordParser({ hospitalName: textOf, status: textOf })),
});
type SharingSettings = ReturnType<typeof parseSharing>;

/**
 * Lets the user authorise the sharing of a member's medical records across hospitals. The page has a master switch and
 * one switch per hospital.
 */
export function MRAuthorizationPage({ route }: ScreenProps<'MRAuthorizationPage'>) {
  const { launch, launchText } = useService();
  const routeMember = route.params;
  const isOpenedByHost = launchText('authoPage') === 'authoSwitchList';
  const member = isOpenedByHost ? parseMember(parseJson(launch.patientInfo)) : routeMember;
  return member?.idNo || member?.cardNo ? <SharingForm member={member} /> : <UnknownMember />;
}

const PAGE_TITLE = '跨院病历授权';

function UnknownMember() {
  useHeader({ title: PAGE_TITLE });
  return <EmptyView title="未能获取到成员信息" text="请返回后重新进入" />;
}

function SharingForm({ member }: { member: MemberInfo }) {
  const { launch, call, send, showError, toast } = useService();
  const { idNo, cardNo: patientId, name: patientName } = member;
  const { hospitalNo, userId, mobile } = launch;
  const patientFields = { hospitalNo, userId, mobile, patientId, patientName };
  /** Changes that the platform has accepted since the last load. They override the loaded data. */
  const [acceptedChanges, setAcceptedChanges] = useState<Partial<SharingSettings>>({});
  /** The hospital switches that the user has toggled but not yet saved. Reloading the data does not reset them. */
  const [toggledStatuses, setToggledStatuses] = useState<Readonly<Record<string, string>>>({});
  const sharing = useLoad(async () => {
    const result = failWithoutData(
      await call(memberOperations.queryauth, { ...patientFields, idNo }, { parse: parseSharing }),
    );
    if (result.ok) setAcceptedChanges({});
    return result;
  }, [idNo, patientId]);
  const settings: Partial<SharingSettings> = { ...sharing.data, ...acceptedChanges };
  const isSharingOn = settings.authStatus === ON;
  const hospitals = (settings.hospitalCaseAuthVoList ?? []).map((hospital, index) => {
    // The key includes the index because two hospitals may share a name.
    const key = `${index} ${hospital.hospitalName}`;
    return { key, savedHospital: hospital, status: toggledStatuses[key] ?? hospital.status };
  });
  const hasUnsavedHospitals =
    isSharingOn && hospitals.some(({ savedHospital, status }) => status !== savedHospital.status);
  useHeader({
    title: PAGE_TITLE,
    subtitle: patientName,
    leaveWarning: hasUnsavedHospitals && UNSAVED_HOSPITALS_WARNING,
  });

  const toggleSharing = useSubmit(async (isOn: boolean) => {
    const newStatus = isOn ? ON : OFF;
    const result = await send(memberOperations.updateauthstatus, { ...patientFields, authStatus: newStatus });
    if (!result.ok) return showError(result);
    if (!Number(result.data)) return toast('设置失败');
    setAcceptedChanges(previous => ({ ...previous, authStatus: newStatus }));
    // Start from the saved choice of hospitals, not from unsaved changes made before sharing was turned off.
    if (isOn) setToggledStatuses({});
    toast(isOn ? '已开启授权' : '已关闭授权');
  });

  const saveHospitals = useSubmit(async () => {
    if (!isSharingOn) return toast('请先开启院外病历授权');
    if (!hospitals.length) return toast('授权医院不可为空');
    const hospitalCaseAuthVoList = hospitals.map(({ savedHospital, status }) => ({
      ...savedHospital,
      status,
    }));
    const result = await send(memberOperations.saveauth, {
      id: '',
      authId: '',
      serviceCode: '',
      hospitalCaseAuthDtoList: hospitalCaseAuthVoList,
      ...patientFields,
      idNo,
      authTerm: '01',
      valSDate: '',
      valEDate: '',
    });
    if (!result.ok) return showError(result);
    if (!Number(result.data)) return toast('保存授权失败');
    setAcceptedChanges(previous => ({ ...previous, hospitalCaseAuthVoList }));
    setToggledStatuses({});
    toast('保存授权成功');
  });

  const offHint = settings.authStatus
    ? '开启院外病历授权后，可以选择授权的医院'
    : '未能获取授权状态，可能已经开启';
  const isReloading = sharing.stale && !sharing.failure;
  const form = (
    <FormPage footer={<SubmitButton text="保存授权" onPress={saveHospitals} />}>
      <FormGroup>
        <SwitchRow
          label="院外病历授权"
          description={isSharingOn ? '请选择可以查看病历的医院，再保存授权' : offHint}
          value={isSharingOn}
          onChange={toggleSharing}
        />
      </FormGroup>
      {isSharingOn && hospitals.length > 0 && (
        <FormGroup title="本市电子病历共享医院">
          {hospitals.map(({ key, savedHospital, status }) => (
            <SwitchRow
              key={key}
              label={savedHospital.hospitalName}
              value={status === ON}
              onChange={value => setToggledStatuses(previous => ({ ...previous, [key]: value ? ON : OFF }))}
            />
          ))}
        </FormGroup>
      )}
      {isSharingOn && !hospitals.length && (isReloading ? <LoadingCanBack /> : <EmptyView />)}
    </FormPage>
  );
  return (
    <Loaded load={sharing} refusedContent={form}>
      {() => form}
    </Loaded>
  );
}
