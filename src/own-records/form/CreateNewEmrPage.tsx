import { useRef, useState } from 'react';
import { ChoiceRow, FormGroup, FormPage, FormRow, MoreRow, useFormErrors } from '../../trelliskit/form';
import { errorMessageOf, type Failure, success } from '../../trelliskit/request';
import { isOutcomeUnknown, SILENT_FAILURE } from '../../trelliskit/rules/answer';
import { isSameValue, textOf } from '../../trelliskit/rules/json';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { SummaryCard } from '../../trelliskit/views/facts';
import { findNew, findRecord } from '../listed';
import { records } from '../operations';
import { readDetail, readEmrRecord } from '../record';
import { asksForAuthorisation } from '../rules';
import { RecordUploads } from '../uploads';
import { DocumentGrid } from './DocumentGrid';
import { DepartmentSpace, pickDepartment } from './departments';
import { comparable, type Draft, draftOf } from './draft';
import { moreFields } from './moreFields';
import { useDocuments } from './useDocuments';
import { pickVisitTime } from './visitTime';

const visitTypes = [
  { label: '门诊', value: '0' },
  { label: '住院', value: INPATIENT },
  { label: '急诊', value: '3' },
];
const YES = '1';
const authorisations = [
  { label: '是', value: YES },
  { label: '否', value: '2' },
];
const explainAuthorisation = ({ showDialog }: Service) =>
  showDialog({
    title: '病历授权',
    text: '病历授权开关打开后，表明您允许医生查看您的这份自建病历内容。病历授权开关关闭后，表明您拒绝医生查看您的这份自建病历内容。',
    buttons: ['知道了'],
  });

/** Props for a text field of up to 20 characters. The field is multiline, because the text may not fit on one line. */
const wholeInSight = {
  maxLength: 20,
  multiline: true,
  submitBehavior: 'blurAndSubmit',
  returnKeyType: 'done',
} as const;

/** The failure for a record that matches the form, but may have existed before the form was submitted. */
const UNCERTAIN: Failure = {
  ok: false,
  code: 'uncertain',
  message: '已有日期和诊断相同的病历，请返回列表核对',
};

/**
 * Shows the form for creating or editing a record. The form closes once the record is saved; the photos then upload in
 * the background.
 */
export function CreateNewEmrPage({ route }: ScreenProps<'CreateNewEmrPage'>) {
  const { service, launch, call, send, showError, busy } = useService();
  const { patient, record } = route.params;
  const { pid } = patient;
  const closeScreen = useCloseScreen();
  const [begun] = useState(() => ({
    draft: draftOf(record ?? readEmrRecord({ visitType: '0' })),
    doctorViewFlag: record ? record.doctorViewFlag || '2' : YES,
  }));
  const [draft, setDraft] = useState(begun.draft);
  const [doctorViewFlag, setDoctorViewFlag] = useState(begun.doctorViewFlag);
  const errors = useFormErrors({ date: draft.startDateTime, diagnosis: draft.diagnosis });
  const [showsMore, setShowsMore] = useState(false);
  const documents = useDocuments(record);
  const change = (part: Partial<Draft>) => setDraft(known => ({ ...known, ...part }));
  useMount(() => void DepartmentSpace.actionsFor(service).getDeptList());

  /** The record's ID, set once the record exists on the platform. */
  const visitId = useRef(record?.visitId);
  /**
   * The drafts submitted so far. If a create request gets no response, these drafts are used to find the record on the
   * platform.
   */
  const tries = useRef<Draft[]>([]);
  const older = useRef(route.params.older);

  /**
   * Notes which records exist before the first create request, if the previous screen couldn't load them. Returns false
   * if the user stops waiting.
   */
  const noteOlder = async () => {
    const ids: string[] = [];
    const listed = await busy(findRecord(service, pid, ({ visitId }) => !ids.push(visitId)));
    if (listed.ok) older.current = ids;
    return listed !== SILENT_FAILURE;
  };

  const finish = () => {
    RecordUploads.send(service, visitId.current ?? '', documents.handOver(), record ? undefined : pid);
    closeScreen(record ? 'SCMrVisitRecordPage' : undefined);
  };

  /**
   * Searches the platform for the new record after a create request got no response. Stores the record's ID if the
   * record exists.
   */
  const find = async () => {
    const found = await findNew(service, pid, tries.current, older.current ?? []);
    if (found.ok && found.data && !older.current) return UNCERTAIN;
    visitId.current = found.ok ? found.data?.visitId : undefined;
    return found.ok ? success(visitId.current) : found;
  };

  /** Checks whether the record on the platform matches the form. Used when an update may or may not have succeeded. */
  const isStored = async () => {
    const now = await busy(call(records.DetailEmr, { visitId: visitId.current }, { parse: readDetail }));
    if (!now.ok || !now.data || !isSameValue(comparable(draftOf(now.data)), comparable(draft))) return false;
    return !asksForAuthorisation(service) || now.data.doctorViewFlag === doctorViewFlag;
  };

  const store = async (): Promise<unknown> => {
    const { userId, app } = launch;
    const isNew = !visitId.current;
    const fields = {
      ...record,
      ...(record && { reportTypeDocs: documents.groups }),
      ...(visitId.current && { visitId: visitId.current }),
      ...draft,
      userId,
      pid,
      app,
      ...(asksForAuthorisation(service) && { doctorViewFlag }),
    };
    const result = await send(isNew ? records.CreateEmr : records.UpdateEmr, fields, {
      parse: textOf,
      text: '正在保存',
      // A create request that gets no response may still have created the record. To avoid a duplicate, `send` uses
      // `find` to search for that record.
      findSaved: isNew ? find : undefined,
    });
    // The record that `find` found may hold an older draft if the user has pressed Save more than once. Save again to
    // update the record with the current draft.
    if (isNew && visitId.current && tries.current.length > 1) return store();
    if (result.ok) visitId.current ??= result.data;
    else if (result === SILENT_FAILURE || !isOutcomeUnknown(result) || !(await isStored()))
      return showError(result);
    const unsorted = await documents.saveClasses();
    if (unsorted)
      return showError(
        isOutcomeUnknown(unsorted)
          ? unsorted
          : { ...unsorted, message: `资料分类修改失败：${errorMessageOf(unsorted)}` },
      );
    finish();
  };

  const save = useSubmit(async () => {
    const missing = '请完善必填数据';
    const isIncomplete = errors.anyIn([
      ['date', !draft.startDateTime, missing],
      ['diagnosis', !draft.diagnosis.trim(), missing],
    ]);
    if (isIncomplete) return;
    if (!record && !older.current && !tries.current.length && !(await noteOlder())) return;
    tries.current.push(draft);
    await store();
  });
  const isWritten = documents.isChanged || !isSameValue({ draft, doctorViewFlag }, begun);
  useHeader({
    title: '新病历',
    onBack: () => closeScreen(),
    backStyle: 'close',
    rightButton: ['保存', save],
    isFinalStep: true,
    leaveWarning: isWritten && '您填写的内容还没有保存,确定退出吗?',
  });

  const changeType = (visitType: string) => {
    if (visitType !== draft.visitType) change({ visitType, startDateTime: '', endDateTime: '' });
  };
  const chooseTime = async () => {
    const time = await pickVisitTime(service, draft);
    if (time) change(time);
  };
  const chooseDepartment = async () => {
    const department = await pickDepartment(service, draft);
    if (department) change(department);
  };
  const isStay = draft.visitType === INPATIENT && !!draft.endDateTime;
  return (
    <FormPage>
      <SummaryCard alignsWithForm facts={[['就诊人', patient.name, true]]} />
      <DocumentGrid {...documents} />
      {asksForAuthorisation(service) && (
        <FormGroup>
          <ChoiceRow
            label="病历授权"
            onExplain={() => explainAuthorisation(service)}
            options={authorisations}
            selected={doctorViewFlag}
            onSelect={setDoctorViewFlag}
          />
        </FormGroup>
      )}
      <FormGroup>
        <ChoiceRow label="就诊类型" options={visitTypes} selected={draft.visitType} onSelect={changeType} />
        <FormRow
          label="就诊日期"
          placeholder="必填"
          value={isStay ? `${draft.startDateTime} — ${draft.endDateTime}` : draft.startDateTime}
          onPress={chooseTime}
          error={errors.get('date')}
        />
        <FormRow
          label="诊断结果"
          placeholder="必填"
          {...wholeInSight}
          value={draft.diagnosis}
          onChange={diagnosis => change({ diagnosis })}
          error={errors.get('diagnosis')}
        />
        <FormRow
          label="就诊医院"
          placeholder="选填"
          {...wholeInSight}
          value={draft.hospitalName}
          onChange={hospitalName => change({ hospitalName })}
        />
        {showsMore && moreFields(service, { draft, change, chooseDepartment })}
      </FormGroup>
      <MoreRow
        text={showsMore ? '收起' : '更多消息'}
        expanded={showsMore}
        onPress={() => setShowsMore(!showsMore)}
      />
    </FormPage>
  );
}
