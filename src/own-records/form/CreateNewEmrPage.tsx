import { useRef, useState } from 'react';
import { ChoiceRow, FormGroup, FormPage, FormRow, MoreRow, useFormErrors } from '../../trelliskit/form';
import { errorMessageOf, type Failure, success } from '../../trelliskit/request';
import { isSameValue, textOf } from '../../trelliskit/rules/json';
import { isOutcomeUnknown, SILENT_FAILURE } from '../../trelliskit/rules/result';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { useMount, useSubmit } from '../../trelliskit/service/hooks';
import { SummaryCard } from '../../trelliskit/views/facts';
import { records } from '../operations';
import { parseEmrRecord, parseRecordDetail } from '../record';
import { findNewRecord, findRecord } from '../recordList';
import { hasAccessSetting } from '../rules';
import { RecordUploads } from '../uploads';
import { DocumentGrid } from './DocumentGrid';
import { departmentStore, pickDepartment } from './departments';
import { type Draft, draftOf, withNormalisedDates } from './draft';
import { moreFields } from './moreFields';
import { useDocuments } from './useDocuments';
import { pickVisitTime } from './visitTime';

const visitTypeOptions = [
  { label: '门诊', value: '0' },
  { label: '住院', value: INPATIENT },
  { label: '急诊', value: '3' },
];
const ACCESS_ALLOWED = '1';
const accessOptions = [
  { label: '是', value: ACCESS_ALLOWED },
  { label: '否', value: '2' },
];
const explainAccess = ({ showDialog }: Service) =>
  showDialog({
    title: '病历授权',
    text: '病历授权开关打开后，表明您允许医生查看您的这份自建病历内容。病历授权开关关闭后，表明您拒绝医生查看您的这份自建病历内容。',
    buttons: ['知道了'],
  });

/** Props for a text field of up to 20 characters. The field is multiline, because the text may not fit on one line. */
const wrappingInputProps = {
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
  const [initialValues] = useState(() => ({
    draft: draftOf(record ?? parseEmrRecord({ visitType: '0' })),
    doctorViewFlag: record ? record.doctorViewFlag || '2' : ACCESS_ALLOWED,
  }));
  const [draft, setDraft] = useState(initialValues.draft);
  const [doctorViewFlag, setDoctorViewFlag] = useState(initialValues.doctorViewFlag);
  const errors = useFormErrors({ date: draft.startDateTime, diagnosis: draft.diagnosis });
  const [isExpanded, setIsExpanded] = useState(false);
  const documents = useDocuments(record);
  const changeDraft = (changes: Partial<Draft>) => setDraft(previous => ({ ...previous, ...changes }));
  useMount(() => void departmentStore.actionsFor(service).getDeptList());

  /** The record's ID, set once the record exists on the platform. */
  const visitId = useRef(record?.visitId);
  /**
   * The drafts submitted so far. If a create request gets no response, these drafts are used to find the record on the
   * platform.
   */
  const submittedDrafts = useRef<Draft[]>([]);
  const olderIds = useRef(route.params.older);

  /**
   * Loads the IDs of the records that exist before the first create request, if the previous screen couldn't load them.
   * Returns false if the user stops waiting.
   */
  const loadOlderIds = async () => {
    const ids: string[] = [];
    const searchResult = await busy(findRecord(service, pid, ({ visitId }) => !ids.push(visitId)));
    if (searchResult.ok) olderIds.current = ids;
    return searchResult !== SILENT_FAILURE;
  };

  const finish = () => {
    RecordUploads.start(service, visitId.current ?? '', documents.takeNewPhotos(), record ? undefined : pid);
    closeScreen(record ? 'SCMrVisitRecordPage' : undefined);
  };

  /**
   * Searches the platform for the new record after a create request got no response. Stores the record's ID if the
   * record exists.
   */
  const findCreated = async () => {
    const searchResult = await findNewRecord(service, pid, submittedDrafts.current, olderIds.current ?? []);
    if (searchResult.ok && searchResult.data && !olderIds.current) return UNCERTAIN;
    visitId.current = searchResult.ok ? searchResult.data?.visitId : undefined;
    return searchResult.ok ? success(visitId.current) : searchResult;
  };

  /** Checks whether the record on the platform matches the form. Used when an update may or may not have succeeded. */
  const isUpdateSaved = async () => {
    const result = await busy(
      call(records.DetailEmr, { visitId: visitId.current }, { parse: parseRecordDetail }),
    );
    if (
      !result.ok ||
      !result.data ||
      !isSameValue(withNormalisedDates(draftOf(result.data)), withNormalisedDates(draft))
    )
      return false;
    return !hasAccessSetting(service) || result.data.doctorViewFlag === doctorViewFlag;
  };

  const saveRecord = async (): Promise<unknown> => {
    const { userId, app } = launch;
    const isNew = !visitId.current;
    const fields = {
      ...record,
      ...(record && { reportTypeDocs: documents.documentGroups }),
      ...(visitId.current && { visitId: visitId.current }),
      ...draft,
      userId,
      pid,
      app,
      ...(hasAccessSetting(service) && { doctorViewFlag }),
    };
    const result = await send(isNew ? records.CreateEmr : records.UpdateEmr, fields, {
      parse: textOf,
      text: '正在保存',
      // A create request that gets no response may still have created the record. To avoid a duplicate, `send` uses
      // `findCreated` to search for that record.
      findSaved: isNew ? findCreated : undefined,
    });
    // The record that `findCreated` found may hold an older draft if the user has pressed Save more than once. Save
    // again to update the record with the current draft.
    if (isNew && visitId.current && submittedDrafts.current.length > 1) return saveRecord();
    if (result.ok) visitId.current ??= result.data;
    else if (result === SILENT_FAILURE || !isOutcomeUnknown(result) || !(await isUpdateSaved()))
      return showError(result);
    const classFailure = await documents.saveClasses();
    if (classFailure)
      return showError(
        isOutcomeUnknown(classFailure)
          ? classFailure
          : { ...classFailure, message: `资料分类修改失败：${errorMessageOf(classFailure)}` },
      );
    finish();
  };

  const save = useSubmit(async () => {
    const missingText = '请完善必填数据';
    const isIncomplete = errors.anyIn([
      ['date', !draft.startDateTime, missingText],
      ['diagnosis', !draft.diagnosis.trim(), missingText],
    ]);
    if (isIncomplete) return;
    if (!record && !olderIds.current && !submittedDrafts.current.length && !(await loadOlderIds())) return;
    submittedDrafts.current.push(draft);
    await saveRecord();
  });
  const hasChanges = documents.isChanged || !isSameValue({ draft, doctorViewFlag }, initialValues);
  useHeader({
    title: '新病历',
    onBack: () => closeScreen(),
    backStyle: 'close',
    rightButton: ['保存', save],
    isFinalStep: true,
    leaveWarning: hasChanges && '您填写的内容还没有保存,确定退出吗?',
  });

  const changeVisitType = (visitType: string) => {
    if (visitType !== draft.visitType) changeDraft({ visitType, startDateTime: '', endDateTime: '' });
  };
  const chooseVisitTime = async () => {
    const time = await pickVisitTime(service, draft);
    if (time) changeDraft(time);
  };
  const chooseDepartment = async () => {
    const department = await pickDepartment(service, draft);
    if (department) changeDraft(department);
  };
  const hasPeriod = draft.visitType === INPATIENT && !!draft.endDateTime;
  return (
    <FormPage>
      <SummaryCard alignsWithForm facts={[['就诊人', patient.name, true]]} />
      <DocumentGrid {...documents} />
      {hasAccessSetting(service) && (
        <FormGroup>
          <ChoiceRow
            label="病历授权"
            onExplain={() => explainAccess(service)}
            options={accessOptions}
            selected={doctorViewFlag}
            onSelect={setDoctorViewFlag}
          />
        </FormGroup>
      )}
      <FormGroup>
        <ChoiceRow
          label="就诊类型"
          options={visitTypeOptions}
          selected={draft.visitType}
          onSelect={changeVisitType}
        />
        <FormRow
          label="就诊日期"
          placeholder="必填"
          value={hasPeriod ? `${draft.startDateTime} — ${draft.endDateTime}` : draft.startDateTime}
          onPress={chooseVisitTime}
          error={errors.get('date')}
        />
        <FormRow
          label="诊断结果"
          placeholder="必填"
          {...wrappingInputProps}
          value={draft.diagnosis}
          onChange={diagnosis => changeDraft({ diagnosis })}
          error={errors.get('diagnosis')}
        />
        <FormRow
          label="就诊医院"
          placeholder="选填"
          {...wrappingInputProps}
          value={draft.hospitalName}
          onChange={hospitalName => changeDraft({ hospitalName })}
        />
        {isExpanded && moreFields(service, { draft, changeDraft, chooseDepartment })}
      </FormGroup>
      <MoreRow
        text={isExpanded ? '收起' : '更多消息'}
        expanded={isExpanded}
        onPress={() => setIsExpanded(!isExpanded)}
      />
    </FormPage>
  );
}
