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
  sexes,
  sexText,
} from '../trelliskit/rules/person';
import { hasEmoji, withoutSpaces } from '../trelliskit/rules/text';
import { holderOf, IdNumberInfo, ValidateTools } from '../trelliskit/rules/validate';
import { UNSAVED, useHeader } from '../trelliskit/screens/header';
import { useNavigate } from '../trelliskit/screens/navigation';
import { useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Text } from '../trelliskit/views/text';
import { usePalette } from '../trelliskit/views/theme';
import { showNotice } from '../trelliskit/web/notice';
import type { PatientInfo, StepProps } from '.';
import { HospitalText } from './HospitalText';
import { useHistoryLink } from './hooks';
import { CertificateCard } from './PhotoSlots';
import {
  certificateName,
  certificatesOf,
  ID_CARD_NAME,
  mustBeRead,
  OriginalPage,
  publicFields,
  type RegistrationConfig,
  RegistrationPeopleType,
  registrations,
  residentNumber,
  showTerms,
  stepTitle,
  wantsPhotos,
} from './registration';
import { formRoute } from './rules';
import { useStoredPhotos } from './stored';
import { CHECK_FOR_CONSULTATION, CHECK_WELL, HOLDS_CARD, ownOr } from './usualTexts';

/** Returns the name of an ID document type. Returns `ID_CARD_NAME` if no name is known for the type. */
const nameOf = (config: RegistrationConfig, type?: string) => certificateName(config, type) || ID_CARD_NAME;

/**
 * Returns whether the document type is a passport or travel permit. These documents don't carry a resident ID number.
 */
const isForTravel = (type = '') => ['4', '5', '6'].includes(type);

/** The maximum length of a typed name. */
const LONGEST = 20;
const PARTED = /[·•・]/;

/**
 * Returns the form's initial values, from the first of these sources that exists: a saved draft, the details recognised
 * in the ID photo, or the family member's details.
 */
function knownInfo({ registration, certificateType: photographed, recognised, draft }: Given): PatientInfo {
  const { config, patient } = registration;
  if (draft) {
    const { patientName, sex, identityCard, birthday, familyAddress, nationName: nation } = draft;
    // A newborn's draft is stored without a document type.
    const certificateType = draft.certificateType || certificatesOf(registration)[0]?.documentType;
    return {
      ...{ certificateType, patientName, sex, identityCard, birthday },
      ...{ familyAddress, nation, patientHead: '' },
    };
  }
  const type = photographed ?? certificatesOf(registration)[0]?.documentType ?? '';
  const known = patient ? residentNumber(patient) : '';
  const identityCard = recognised?.identityCard ?? (nameOf(config, type) === ID_CARD_NAME ? known : '');
  return {
    certificateType: type,
    patientName: recognised?.patientName ?? patient?.name ?? '',
    sex: recognised?.sex ?? patient?.sex ?? '',
    identityCard,
    birthday: recognised?.birth ?? datePart(patient?.birthday ?? ''),
    familyAddress: recognised?.familyAddress ?? '',
    nation: recognised?.nation ?? '',
    patientHead: recognised?.patientHead ?? '',
  };
}
type Given = StepProps<'FirstVisitRegistration_VEKOR'>['route']['params'];

/** The step in which the user enters or checks the patient's basic details, as they appear on the ID document. */
export function BaseInformationPage({ route }: StepProps<'FirstVisitRegistration_VEKOR'>) {
  const { service, call, showError, showDialog, busy } = useService();
  const { registration, draft } = route.params;
  const { config, type, origin } = registration;
  const navigate = useNavigate();
  const [agreed, setAgreed] = useState(true);
  const storedPhotos = useStoredPhotos(draft);
  const photos = draft ? storedPhotos : route.params.photos;
  const [known] = useState(() => knownInfo(route.params));
  const [filled, setFilled] = useState(known);
  const change = (part: Partial<PatientInfo>) => setFilled(before => ({ ...before, ...part }));

  /** The length limit doesn't apply to these names, because the user didn't type them in this form. */
  const givenNames = [known.patientName, registration.patient?.name ?? ''];
  const certificate = nameOf(config, filled.certificateType);
  const isNewborn = type === RegistrationPeopleType.Newborn;
  const isChild = type === RegistrationPeopleType.Child;
  const isPhotographed = draft ? !!draft.patientCredentFrontUrl : photos.length > 0;
  const isFixed = !!draft || isPhotographed;
  // The document number is treated as a resident ID number in two cases:
  // - The document is an ID card.
  // - The user photographed a child's document, other than a passport or travel permit.
  const isIdNumber =
    certificate === ID_CARD_NAME || (isChild && isPhotographed && !isForTravel(filled.certificateType));
  const tidyNumber = (text: string) =>
    isIdNumber ? tidyIdNo(text, RESIDENT_ID) : withoutSpaces(text).slice(0, 100).toUpperCase();
  /** The sex and birthday derived from a valid resident ID number. */
  const told = isIdNumber && !isNewborn ? holderOf(filled.identityCard ?? '') : undefined;
  const info = { ...filled, ...told };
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
  const usualNotice = origin === OriginalPage.BreastConsult ? CHECK_FOR_CONSULTATION : CHECK_WELL;

  const leaveWarning = draft ? !isSameValue(filled, known) && UNSAVED : '确定放弃此次建档吗？';
  useHeader({
    title: stepTitle(origin, '首诊建档'),
    rightButton: useHistoryLink(
      registration,
      origin === OriginalPage.BindCard && !draft && !wantsPhotos(registration),
    ),
    leaveWarning,
  });

  const chooseCertificate = async () => {
    const options = certificatesOf(registration).map(({ documentType: value }) => ({
      label: certificateName(config, value),
      value,
    }));
    const certificateType = await pickOption(service, options, info.certificateType, '证件类型');
    if (certificateType) change({ certificateType });
  };
  const chooseSex = async () => {
    const sex = await pickOption(service, sexes, info.sex, '性别');
    if (sex) change({ sex });
  };
  const chooseBirthday = async () => {
    const start = type === RegistrationPeopleType.Adult ? '1990-01-01' : undefined;
    const birthday = await pickDate(service, info.birthday || start, '出生日期');
    if (birthday) change({ birthday });
  };
  const goOn = useSubmit(async () => {
    const patientName = nameToSend(info.patientName, draft?.patientName ?? registration.patient?.name);
    const isGiven = givenNames.some(name => isSameName(name, patientName));
    // Whether the 10-character limit applies. It doesn't apply to a name with a middle dot, such as "阿卜杜拉·买买提".
    const isShort = (certificate === ID_CARD_NAME || isChinese(patientName)) && !PARTED.test(patientName);
    const familyAddress = withoutSpaces(info.familyAddress);
    const { birthday, sex } = info;
    const identityCard = isNewborn ? '' : tidyNumber(info.identityCard ?? '');
    const isAdult = (ageFromBirthday(IdNumberInfo.getBirth(identityCard)) ?? 0) >= 18;
    const asksId = isIdNumber && !isNewborn;
    const isWrong = errors.anyIn([
      [
        'name',
        patientName.length < 2 || (!isGiven && patientName.length > (isShort ? 10 : LONGEST)),
        '请输入合理的姓名',
      ],
      ['name', hasEmoji(patientName), '姓名中不能包含特殊字符'],
      ['sex', !sexText(sex), '请输入性别'],
      ['number', !isNewborn && !identityCard, isIdNumber ? '请输入身份证号码' : '请输入证件号码'],
      ['number', asksId && !ValidateTools.validateIdCard(identityCard), '请输入正确的身份证号码'],
      ['number', asksId && isChild && isAdult, '您已超过18岁'],
      ['number', hasEmoji(identityCard), '证件号码中不能包含特殊字符'],
      ['birthday', !birthday, '请输入出生日期'],
      ['address', !familyAddress, '请输入家庭住址详细地址'],
      ['address', hasEmoji(familyAddress), '家庭住址中不能包含特殊字符'],
      ['agreement', !agreed, '请阅读并同意《首诊建档须知》'],
    ]);
    if (isWrong) return;
    const isSure =
      config.identityInformationShowFlag === '0' ||
      (await showNotice(service, {
        html: config.identityInformationShow,
        header: <Identity name={patientName} number={identityCard} isIdNumber={isIdNumber} />,
        buttons: ['取消', '提交'],
      }));
    if (!isSure) return;
    const whole = {
      ...info,
      ...{ patientName, identityCard, familyAddress },
      ...(isNewborn && { certificateType: undefined, identityCard: undefined }),
    };
    const goToForm = () => navigate(formRoute(service), { registration, info: whole, photos, draft });
    if (draft) return goToForm();
    const found = await busy(
      call(registrations.Whetherregisterorbinding, {
        ...publicFields(service, registration),
        patientName,
        identityCard,
      }),
    );
    const holdsCard = HOLDS_CARD[found.code];
    if (found.ok) goToForm();
    else if (holdsCard)
      await showNotice(service, { html: ownOr(holdsCard, config.patientRecordedShow), buttons: ['确定'] });
    else if (mustBeRead(found)) await showDialog({ title: found.message, buttons: ['确定'] });
    else showError(found);
  });

  return (
    <FormPage footer={<SubmitButton text="下一步" onPress={goOn} />}>
      {config.informationTopShowFlag && <HospitalText html={ownOr(usualNotice, topNotice?.topContent)} />}
      <FormGroup>
        {!isNewborn && (
          <FormRow
            label="证件类型"
            value={certificate}
            onPress={!isFixed && certificatesOf(registration).length > 1 ? chooseCertificate : undefined}
          />
        )}
        <FormRow
          label="患者姓名"
          value={info.patientName}
          placeholder="请与身份证或户口本保持一致"
          maxLength={Math.max(LONGEST, ...givenNames.map(name => name.length))}
          onChange={patientName => change({ patientName })}
          error={errors.get('name')}
        />
        <FormRow
          label="性别"
          value={sexText(info.sex)}
          onPress={told ? undefined : chooseSex}
          error={errors.get('sex')}
        />
        {!isNewborn && (
          <FormRow
            label={isIdNumber ? '身份证号' : '证件号码'}
            value={info.identityCard}
            onChange={text => change({ identityCard: tidyNumber(text) })}
            autoCapitalize="characters"
            error={errors.get('number')}
          />
        )}
        <FormRow
          label="出生日期"
          value={info.birthday}
          onPress={told ? undefined : chooseBirthday}
          error={errors.get('birthday')}
        />
        <FormRow
          label="家庭地址"
          value={info.familyAddress}
          placeholder="详细地址具体到门牌号"
          maxLength={50}
          multiline
          onChange={familyAddress => change({ familyAddress })}
          error={errors.get('address')}
        />
      </FormGroup>
      <CertificateCard name={certificate} photos={photos} />
      <Agreement
        title="《首诊建档须知》"
        onRead={() => showTerms(service, registration, { loses: leaveWarning })}
        agreed={agreed}
        onChange={setAgreed}
        error={errors.get('agreement')}
      />
    </FormPage>
  );
}

/** Shows the patient's name and ID number in large type, so that the user can spot a mistake before submitting. */
function Identity({ name, number, isIdNumber }: { name: string; number: string; isIdNumber: boolean }) {
  const { primary } = usePalette();
  const value = [styles.identity, { color: primary }];
  return (
    <>
      <Text>患者姓名：</Text>
      <Text style={value}>{name}</Text>
      {!!number && <Text>{isIdNumber ? '身份证号：' : '证件号码：'}</Text>}
      {!!number && <Text style={value}>{number}</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  identity: { marginBottom: 4, fontSize: 19, lineHeight: 27, fontWeight: '600' },
});
