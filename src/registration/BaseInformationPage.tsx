import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { RESIDENT_ID, tidyIdNo } from '../patients';
import { FormGroup, FormPage, FormRow, SubmitButton, useFormErrors } from '../trelliskit/form';
import { Agreement } from '../trelliskit/form/agreement';
import { pickOption } from '../trelliskit/overlay/pickers';
import { pickDate } from '../trelliskit/overlay/wheels';
import { datePart } from '../trelliskit/rules/dates';
import { isSameValue } from '../trelliskit/rules/json';
import {
  ageFromBirthday,
  isChinese,
  isSameName,
  nameToSend,
  sexOptions,
  sexText,
} from '../trelliskit/rules/person';
import { hasEmoji, withoutSpaces } from '../trelliskit/rules/text';
import { IdNumberInfo, idHolderOf, ValidateTools } from '../trelliskit/rules/validate';
import { UNSAVED, useHeader } from '../trelliskit/screens/header';
import { useNavigate } from '../trelliskit/screens/navigation';
import { useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Text } from '../trelliskit/views/text';
import { usePalette } from '../trelliskit/views/theme';
import { showNotice } from '../trelliskit/web/notice';
import type { PatientInfo, StepProps } from '.';
import { CONSULTATION_NOTICE, DEFAULT_NOTICE, EXISTING_CARD_MESSAGES, hospitalTextOr } from './defaultTexts';
import { HospitalText } from './HospitalText';
import { useHistoryButton } from './hooks';
import { CertificateCard } from './PhotoSlots';
import {
  certificateName,
  certificateOptionsOf,
  commonFields,
  ID_CARD_NAME,
  needsDialog,
  OriginalPage,
  type RegistrationConfig,
  RegistrationPeopleType,
  registrations,
  requiresPhotos,
  residentIdOf,
  showTerms,
  stepTitle,
} from './registration';
import { formRoute } from './rules';
import { useStoredPhotos } from './storedRegistration';

/** Returns the name of an ID document type. Returns `ID_CARD_NAME` if no name is known for the type. */
const certificateLabelOf = (config: RegistrationConfig, type?: string) =>
  certificateName(config, type) || ID_CARD_NAME;

/**
 * Returns whether the document type is a passport or travel permit. These documents don't carry a resident ID number.
 */
const isTravelDocument = (type = '') => ['4', '5', '6'].includes(type);

/** The maximum length of a typed name. */
const MAX_NAME_LENGTH = 20;
const MIDDLE_DOT = /[·•・]/;

/**
 * Returns the form's initial values, from the first of these sources that exists: a saved draft, the details recognised
 * in the ID photo, or the family member's details.
 */
function initialInfoOf({
  registration,
  certificateType: photographedType,
  recognised,
  draft,
}: RouteParams): PatientInfo {
  const { config, patient } = registration;
  if (draft) {
    const { patientName, sex, identityCard, birthday, familyAddress, nationName: nation } = draft;
    // A newborn's draft is stored without a document type.
    const certificateType = draft.certificateType || certificateOptionsOf(registration)[0]?.documentType;
    return {
      ...{ certificateType, patientName, sex, identityCard, birthday },
      ...{ familyAddress, nation, patientHead: '' },
    };
  }
  const documentType = photographedType ?? certificateOptionsOf(registration)[0]?.documentType ?? '';
  const residentId = patient ? residentIdOf(patient) : '';
  const identityCard =
    recognised?.identityCard ?? (certificateLabelOf(config, documentType) === ID_CARD_NAME ? residentId : '');
  return {
    certificateType: documentType,
    patientName: recognised?.patientName ?? patient?.name ?? '',
    sex: recognised?.sex ?? patient?.sex ?? '',
    identityCard,
    birthday: recognised?.birth ?? datePart(patient?.birthday ?? ''),
    familyAddress: recognised?.familyAddress ?? '',
    nation: recognised?.nation ?? '',
    patientHead: recognised?.patientHead ?? '',
  };
}
type RouteParams = StepProps<'FirstVisitRegistration_VEKOR'>['route']['params'];

/** The step in which the user enters or checks the patient's basic details, as they appear on the ID document. */
export function BaseInformationPage({ route }: StepProps<'FirstVisitRegistration_VEKOR'>) {
  const { service, call, showError, showDialog, busy } = useService();
  const { registration, draft } = route.params;
  const { config, type, origin } = registration;
  const navigate = useNavigate();
  const [agreed, setAgreed] = useState(true);
  const storedPhotos = useStoredPhotos(draft);
  const photos = draft ? storedPhotos : route.params.photos;
  const [initialInfo] = useState(() => initialInfoOf(route.params));
  const [input, setInput] = useState(initialInfo);
  const changeInput = (changes: Partial<PatientInfo>) => setInput(previous => ({ ...previous, ...changes }));

  /** The length limit doesn't apply to these names, because the user didn't type them in this form. */
  const prefilledNames = [initialInfo.patientName, registration.patient?.name ?? ''];
  const certificateLabel = certificateLabelOf(config, input.certificateType);
  const isNewborn = type === RegistrationPeopleType.Newborn;
  const isChild = type === RegistrationPeopleType.Child;
  const hasPhotos = draft ? !!draft.patientCredentFrontUrl : photos.length > 0;
  const isCertificateTypeFixed = !!draft || hasPhotos;
  // The document number is treated as a resident ID number in two cases:
  // - The document is an ID card.
  // - The user photographed a child's document, other than a passport or travel permit.
  const isResidentId =
    certificateLabel === ID_CARD_NAME || (isChild && hasPhotos && !isTravelDocument(input.certificateType));
  const normaliseNumber = (text: string) =>
    isResidentId ? tidyIdNo(text, RESIDENT_ID) : withoutSpaces(text).slice(0, 100).toUpperCase();
  /** The sex and birthday derived from a valid resident ID number. */
  const idHolder = isResidentId && !isNewborn ? idHolderOf(input.identityCard ?? '') : undefined;
  const info = { ...input, ...idHolder };
  const errors = useFormErrors({
    name: info.patientName,
    sex: info.sex,
    number: [info.certificateType, info.identityCard],
    birthday: info.birthday,
    address: info.familyAddress,
    agreement: agreed,
  });
  const topNotice = config.informationTopShow
    .filter(({ recordPatternType }) => recordPatternType === type)
    .at(-1);
  const defaultNotice = origin === OriginalPage.BreastConsult ? CONSULTATION_NOTICE : DEFAULT_NOTICE;

  const leaveWarning = draft ? !isSameValue(input, initialInfo) && UNSAVED : '确定放弃此次建档吗？';
  useHeader({
    title: stepTitle(origin, '首诊建档'),
    rightButton: useHistoryButton(
      registration,
      origin === OriginalPage.BindCard && !draft && !requiresPhotos(registration),
    ),
    leaveWarning,
  });

  const selectCertificateType = async () => {
    const options = certificateOptionsOf(registration).map(({ documentType: value }) => ({
      label: certificateName(config, value),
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
    const defaultBirthday = type === RegistrationPeopleType.Adult ? '1990-01-01' : undefined;
    const birthday = await pickDate(service, info.birthday || defaultBirthday, '出生日期');
    if (birthday) changeInput({ birthday });
  };
  const submit = useSubmit(async () => {
    const patientName = nameToSend(info.patientName, draft?.patientName ?? registration.patient?.name);
    const isPrefilled = prefilledNames.some(name => isSameName(name, patientName));
    // Whether the 10-character limit applies. It doesn't apply to a name with a middle dot, such as "阿卜杜拉·买买提".
    const hasShortLimit =
      (certificateLabel === ID_CARD_NAME || isChinese(patientName)) && !MIDDLE_DOT.test(patientName);
    const familyAddress = withoutSpaces(info.familyAddress);
    const { birthday, sex } = info;
    const identityCard = isNewborn ? '' : normaliseNumber(info.identityCard ?? '');
    const isAdult = (ageFromBirthday(IdNumberInfo.getBirth(identityCard)) ?? 0) >= 18;
    const requiresResidentId = isResidentId && !isNewborn;
    const hasErrors = errors.anyIn([
      [
        'name',
        patientName.length < 2 ||
          (!isPrefilled && patientName.length > (hasShortLimit ? 10 : MAX_NAME_LENGTH)),
        '请输入合理的姓名',
      ],
      ['name', hasEmoji(patientName), '姓名中不能包含特殊字符'],
      ['sex', !sexText(sex), '请输入性别'],
      ['number', !isNewborn && !identityCard, isResidentId ? '请输入身份证号码' : '请输入证件号码'],
      ['number', requiresResidentId && !ValidateTools.validateIdCard(identityCard), '请输入正确的身份证号码'],
      ['number', requiresResidentId && isChild && isAdult, '您已超过18岁'],
      ['number', hasEmoji(identityCard), '证件号码中不能包含特殊字符'],
      ['birthday', !birthday, '请输入出生日期'],
      ['address', !familyAddress, '请输入家庭住址详细地址'],
      ['address', hasEmoji(familyAddress), '家庭住址中不能包含特殊字符'],
      ['agreement', !agreed, '请阅读并同意《首诊建档须知》'],
    ]);
    if (hasErrors) return;
    const isConfirmed =
      config.identityInformationShowFlag === '0' ||
      (await showNotice(service, {
        html: config.identityInformationShow,
        header: <Identity name={patientName} number={identityCard} isResidentId={isResidentId} />,
        buttons: ['取消', '提交'],
      }));
    if (!isConfirmed) return;
    const completeInfo = {
      ...info,
      ...{ patientName, identityCard, familyAddress },
      ...(isNewborn && { certificateType: undefined, identityCard: undefined }),
    };
    const openForm = () => navigate(formRoute(service), { registration, info: completeInfo, photos, draft });
    if (draft) return openForm();
    const result = await busy(
      call(registrations.Whetherregisterorbinding, {
        ...commonFields(service, registration),
        patientName,
        identityCard,
      }),
    );
    const existingCardMessage = EXISTING_CARD_MESSAGES[result.code];
    if (result.ok) openForm();
    else if (existingCardMessage)
      await showNotice(service, {
        html: hospitalTextOr(existingCardMessage, config.patientRecordedShow),
        buttons: ['确定'],
      });
    else if (needsDialog(result)) await showDialog({ title: result.message, buttons: ['确定'] });
    else showError(result);
  });

  return (
    <FormPage footer={<SubmitButton text="下一步" onPress={submit} />}>
      {config.informationTopShowFlag && (
        <HospitalText html={hospitalTextOr(defaultNotice, topNotice?.topContent)} />
      )}
      <FormGroup>
        {!isNewborn && (
          <FormRow
            label="证件类型"
            value={certificateLabel}
            onPress={
              !isCertificateTypeFixed && certificateOptionsOf(registration).length > 1
                ? selectCertificateType
                : undefined
            }
          />
        )}
        <FormRow
          label="患者姓名"
          value={info.patientName}
          placeholder="请与身份证或户口本保持一致"
          maxLength={Math.max(MAX_NAME_LENGTH, ...prefilledNames.map(name => name.length))}
          onChange={patientName => changeInput({ patientName })}
          error={errors.get('name')}
        />
        <FormRow
          label="性别"
          value={sexText(info.sex)}
          onPress={idHolder ? undefined : selectSex}
          error={errors.get('sex')}
        />
        {!isNewborn && (
          <FormRow
            label={isResidentId ? '身份证号' : '证件号码'}
            value={info.identityCard}
            onChange={text => changeInput({ identityCard: normaliseNumber(text) })}
            autoCapitalize="characters"
            error={errors.get('number')}
          />
        )}
        <FormRow
          label="出生日期"
          value={info.birthday}
          onPress={idHolder ? undefined : selectBirthday}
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
      <CertificateCard name={certificateLabel} photos={photos} />
      <Agreement
        title="《首诊建档须知》"
        onOpenDocument={() => showTerms(service, registration, { leaveWarning })}
        agreed={agreed}
        onChange={setAgreed}
        error={errors.get('agreement')}
      />
    </FormPage>
  );
}

/** Shows the patient's name and ID number in large type, so that the user can spot a mistake before submitting. */
function Identity({ name, number, isResidentId }: { name: string; number: string; isResidentId: boolean }) {
  const { primary } = usePalette();
  const valueStyle = [styles.identity, { color: primary }];
  return (
    <>
      <Text>患者姓名：</Text>
      <Text style={valueStyle}>{name}</Text>
      {!!number && <Text>{isResidentId ? '身份证号：' : '证件号码：'}</Text>}
      {!!number && <Text style={valueStyle}>{number}</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  identity: { marginBottom: 4, fontSize: 19, lineHeight: 27, fontWeight: '600' },
});
