import { FormGroup, FormPage, FormRow, SubmitButton } from '../trelliskit/form';
import { Agreement } from '../trelliskit/form/agreement';
import { pickOption } from '../trelliskit/overlay/pickers';
import { pickDate } from '../trelliskit/overlay/wheels';
import { sexOptions, sexText } from '../trelliskit/rules/person';
import { UNSAVED_WARNING, useHeader } from '../trelliskit/screens/header';
import { useService } from '../trelliskit/service';
import type { StepProps } from '.';
import { CONSULTATION_NOTICE, DEFAULT_NOTICE, hospitalTextOr } from './defaultTexts';
import { HospitalText } from './HospitalText';
import { useHistoryButton } from './hooks';
import { CertificatePhotoCard } from './PhotoSlots';
import {
  certificateNameOf,
  certificateOptionsOf,
  Origin,
  PatientType,
  type Registration,
  requiresPhotos,
  showTerms,
  stepTitleFor,
} from './registration';
import { usePatientInfoForm } from './usePatientInfoForm';

/** The step in which the user enters or checks the patient's basic details, as they appear on the ID document. */
export function BaseInformationPage({ route }: StepProps<'FirstVisitRegistration_VEKOR'>) {
  const service = useService();
  const { registration, draft } = route.params;
  const { config, patientType, origin } = registration;
  const form = usePatientInfoForm(route.params);
  const leaveWarning = draft ? form.hasChanges && UNSAVED_WARNING : '确定放弃此次建档吗？';
  const isFirstStep = origin === Origin.BindCard && !draft && !requiresPhotos(registration);
  useHeader({
    title: stepTitleFor(origin, '首诊建档'),
    rightButton: useHistoryButton(registration, isFirstStep),
    leaveWarning,
  });
  const topNotice = config.informationTopShow
    .filter(({ recordPatternType }) => recordPatternType === patientType)
    .at(-1);
  const defaultNotice = origin === Origin.BreastConsult ? CONSULTATION_NOTICE : DEFAULT_NOTICE;
  return (
    <FormPage footer={<SubmitButton text="下一步" onPress={form.goToNextStep} />}>
      {config.informationTopShowFlag && (
        <HospitalText html={hospitalTextOr(defaultNotice, topNotice?.topContent)} />
      )}
      <PatientInfoRows registration={registration} form={form} />
      <CertificatePhotoCard certificateLabel={form.certificateLabel} photos={form.photos} />
      <Agreement
        title="《首诊建档须知》"
        onOpenDocument={() => showTerms(service, registration, { leaveWarning })}
        agreed={form.agreed}
        onChange={form.setAgreed}
        error={form.errors.get('agreement')}
      />
    </FormPage>
  );
}

interface PatientInfoRowsProps {
  registration: Registration;
  form: ReturnType<typeof usePatientInfoForm>;
}

function PatientInfoRows({ registration, form }: PatientInfoRowsProps) {
  const service = useService();
  const { info, errors, changeInput, hasDerivedSexAndBirthday } = form;
  const selectCertificateType = async () => {
    const options = certificateOptionsOf(registration).map(({ documentType: value }) => ({
      label: certificateNameOf(registration.config, value),
      value,
    }));
    const certificateType = await pickOption(service, options, info.certificateType, '证件类型');
    if (certificateType) changeInput({ certificateType });
  };
  const selectSex = async () => {
    const sex = await pickOption(service, sexOptions, info.sex, '性别');
    if (sex) changeInput({ sex });
  };
  const selectBirthday = async () => {
    const defaultBirthday = registration.patientType === PatientType.Adult ? '1990-01-01' : undefined;
    const birthday = await pickDate(service, info.birthday || defaultBirthday, '出生日期');
    if (birthday) changeInput({ birthday });
  };
  return (
    <FormGroup>
      {!form.isNewborn && (
        <FormRow
          label="证件类型"
          value={form.certificateLabel}
          onPress={form.canSelectCertificateType ? selectCertificateType : undefined}
        />
      )}
      <FormRow
        label="患者姓名"
        value={info.patientName}
        placeholder="请与身份证或户口本保持一致"
        maxLength={form.maxNameLength}
        onChange={patientName => changeInput({ patientName })}
        error={errors.get('name')}
      />
      <FormRow
        label="性别"
        value={sexText(info.sex)}
        onPress={hasDerivedSexAndBirthday ? undefined : selectSex}
        error={errors.get('sex')}
      />
      {!form.isNewborn && (
        <FormRow
          label={form.isResidentId ? '身份证号' : '证件号码'}
          value={info.identityCard}
          onChange={form.changeCertificateNumber}
          autoCapitalize="characters"
          error={errors.get('number')}
        />
      )}
      <FormRow
        label="出生日期"
        value={info.birthday}
        onPress={hasDerivedSexAndBirthday ? undefined : selectBirthday}
        error={errors.get('birthday')}
      />
      <FormRow
        label="家庭地址"
        value={info.familyAddress}
        placeholder="详细地址具体到门牌号"
        maxLength={50}
        multiline
        onChange={familyAddress => changeInput({ familyAddress })}
        error={errors.get('address')}
      />
    </FormGroup>
  );
}
