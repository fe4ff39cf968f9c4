import { useState } from 'react';
import { ChoiceRow, FormGroup, FormPage, FormRow, MoreRow } from '../../trelliskit/form';
import { INPATIENT } from '../../trelliskit/rules/visit';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import { SummaryCard } from '../../trelliskit/views/facts';
import { DoctorAccess } from '../record';
import { hasAccessSetting } from '../rules';
import { DocumentGrid } from './DocumentGrid';
import { departmentStore, pickDepartment } from './departments';
import { renderMoreFields } from './moreFields';
import { useRecordForm } from './useRecordForm';
import { pickVisitTime } from './visitTime';

const visitTypeOptions = [
  { label: '门诊', value: '0' },
  { label: '住院', value: INPATIENT },
  { label: '急诊', value: '3' },
];
const accessOptions = [
  { label: '是', value: DoctorAccess.Allowed },
  { label: '否', value: DoctorAccess.Denied },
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

/**
 * Shows the form for creating or editing a record. The form closes once the record is saved; the photos then upload in
 * the background.
 */
export function CreateNewEmrPage({ route }: ScreenProps<'CreateNewEmrPage'>) {
  const service = useService();
  const { patient, record } = route.params;
  const {
    draft,
    changeDraft,
    doctorViewFlag,
    setDoctorViewFlag,
    documentEditor,
    hasRequiredInput,
    getError,
    save,
  } = useRecordForm(route.params);
  const [isExpanded, setIsExpanded] = useState(false);
  useMount(() => void departmentStore.actionsFor(service).loadDepartments());
  useHeader({
    title: '新病历',
    backStyle: 'close',
    rightButton: ['保存', save],
    isRightButtonBold: true,
    leaveWarning: !record && hasRequiredInput && '您填写的内容还没有保存,确定退出吗?',
  });

  const changeVisitType = (visitType: string) => {
    if (visitType !== draft.visitType) changeDraft({ visitType, startDateTime: '', endDateTime: '' });
  };
  const chooseVisitTime = async () => {
    const visitDates = await pickVisitTime(service, draft);
    if (visitDates) changeDraft(visitDates);
  };
  const chooseDepartment = async () => {
    const department = await pickDepartment(service, draft);
    if (department) changeDraft(department);
  };
  const hasPeriod = draft.visitType === INPATIENT && !!draft.endDateTime;
  return (
    <FormPage>
      <SummaryCard alignsWithForm facts={[['就诊人', patient.name, true]]} />
      <DocumentGrid {...documentEditor} />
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
          error={getError('date')}
        />
        <FormRow
          label="诊断结果"
          placeholder="必填"
          {...wrappingInputProps}
          value={draft.diagnosis}
          onChange={diagnosis => changeDraft({ diagnosis })}
          error={getError('diagnosis')}
        />
        <FormRow
          label="就诊医院"
          placeholder="选填"
          {...wrappingInputProps}
          value={draft.hospitalName}
          onChange={hospitalName => changeDraft({ hospitalName })}
        />
        {isExpanded && renderMoreFields(service, { draft, changeDraft, chooseDepartment })}
      </FormGroup>
      <MoreRow
        text={isExpanded ? '收起' : '更多消息'}
        expanded={isExpanded}
        onPress={() => setIsExpanded(!isExpanded)}
      />
    </FormPage>
  );
}
