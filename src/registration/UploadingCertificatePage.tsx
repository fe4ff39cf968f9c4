import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { DEFAULT_NAME } from '../patients';
import { Field, FormGroup, FormPage, useFormErrors } from '../trelliskit/form';
import { pickOption } from '../trelliskit/overlay/pickers';
import { isSameName } from '../trelliskit/rules/person';
import { sexAndBirthdayOfIdNo } from '../trelliskit/rules/validate';
import { closeService } from '../trelliskit/screens/closeService';
import { UNSAVED_WARNING, useHeader } from '../trelliskit/screens/header';
import { useNavigate } from '../trelliskit/screens/navigation';
import { type Service, useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Button, Card } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';
import type { StepProps } from '.';
import { HospitalText } from './HospitalText';
import { useDeletePhotoOnUnmount, useHistoryButton } from './hooks';
import { PhotoSlots } from './PhotoSlots';
import {
  type CertificatePhotos,
  certificateNameOf,
  certificateOptionsOf,
  checkRegistrationLimit,
  ID_CARD_NAME,
  isFromBreastConsult,
  Origin,
  parseRecognisedInfo,
  type RecognisedInfo,
  type Registration,
  recogniseCertificate,
  residentIdOf,
  saveBase64Photo,
} from './registration';
import { withPhoto } from './storedRegistration';

/**
 * Checks that the ID card belongs to the selected member, and returns whether to continue. If the recognised name or ID
 * number doesn't match the member, the user decides whether to retake the photos or to continue.
 */
async function confirmCertificateOwner(
  { showDialog }: Service,
  { patient }: Registration,
  { patientName, identityCard }: RecognisedInfo,
) {
  const expectedName = patient?.name || patientName;
  const expectedIdNo = patient && sexAndBirthdayOfIdNo(identityCard) ? residentIdOf(patient) : '';
  const hasSameName = !patientName || isSameName(patientName, expectedName);
  const hasSameNumber = !expectedIdNo || expectedIdNo.toUpperCase() === identityCard.toUpperCase();
  if (hasSameName && hasSameNumber) return true;
  const memberName = patient?.name || DEFAULT_NAME;
  const text = hasSameName
    ? `证件上的号码“${identityCard}”与“${memberName}”已保存的身份证号不一致。`
    : `证件上是“${patientName}”，不是所选的“${memberName}”本人。`;
  return (await showDialog({ title: '请核对证件', text, buttons: ['重新拍摄', '继续'] })) === 1;
}

/**
 * The step for photographing the ID document. If text recognition is enabled for the document type, the recognised
 * details prefill the next step.
 */
export function UploadingCertificatePage({ route }: StepProps<'UploadingCertificate_VEKOR'>) {
  const { service, showError, busy } = useService();
  const { registration } = route.params;
  const { config, origin } = registration;
  const navigate = useNavigate();
  const certificateOptions = certificateOptionsOf(registration);
  const [certificateOption, setCertificateOption] = useState(certificateOptions[0]);
  const [photos, setPhotos] = useState<CertificatePhotos>([]);
  const errors = useFormErrors({ photos });
  const [isRecognising, setIsRecognising] = useState(false);
  // Later steps can still use the photos, because this screen stays mounted beneath those steps.
  const deletePhotoOnUnmount = useDeletePhotoOnUnmount();
  useHeader({
    title: '上传证件照',
    rightButton: useHistoryButton(registration, origin === Origin.BindCard),
    onBack: isFromBreastConsult(registration) ? () => closeService(service) : undefined,
    leaveWarning: photos.some(Boolean) && UNSAVED_WARNING,
  });
  const certificateLabel = certificateNameOf(config, certificateOption?.documentType);
  const sideCount = certificateOption?.documentFront && certificateOption.documentBack ? 2 : 1;

  const selectCertificate = async () => {
    const options = certificateOptions.map(value => ({
      label: certificateNameOf(config, value.documentType),
      value,
    }));
    const selectedOption = await pickOption(service, options, certificateOption, '证件类型');
    if (!selectedOption || selectedOption === certificateOption) return;
    setCertificateOption(selectedOption);
    setPhotos([]); // discard the photos of the previously selected document type
  };
  const changePhoto = (slot: number, photo?: string) => {
    deletePhotoOnUnmount(photo);
    setPhotos(previous => withPhoto(previous, slot, photo));
  };
  const goToNextStep = useSubmit(async () => {
    // Check the account's limit on registrations, unless the user came from the start page. That page has already
    // checked the limit.
    const isLimitChecked = origin === Origin.FirstVisitRegistration;
    if (!isLimitChecked && !(await checkRegistrationLimit(service, registration))) return;
    const addedPhotos = photos.slice(0, sideCount).filter(photo => photo !== undefined);
    if (errors.showAny([['photos', addedPhotos.length < sideCount, '请上传证件照']])) return;
    const certificateType = certificateOption?.documentType;
    const openNextStep = (finalPhotos: CertificatePhotos, recognisedInfo: RecognisedInfo) =>
      navigate('FirstVisitRegistration_VEKOR', {
        registration,
        certificateType,
        photos: finalPhotos,
        recognised: recognisedInfo,
      });
    // If nothing is recognised, the next step starts blank. It doesn't show the selected member's details, because they
    // might not match the document.
    const blankInfo = parseRecognisedInfo(undefined);
    if (!certificateOption?.frontCallOcrFalg) return openNextStep(addedPhotos, blankInfo);
    setIsRecognising(true);
    const result = await busy(
      recogniseCertificate(service, registration, certificateType ?? '', addedPhotos),
      '正在识别',
    );
    setIsRecognising(false);
    if (!result.ok) return showError(result);
    const recognisedInfo = result.data ?? blankInfo;
    // Only an ID card is compared with the member. A passport, for example, has the name in Latin letters.
    const isIdCard = certificateLabel === ID_CARD_NAME;
    if (isIdCard && !(await confirmCertificateOwner(service, registration, recognisedInfo))) return;
    const frontPhoto = await saveBase64Photo(recognisedInfo.patientCredentFront);
    deletePhotoOnUnmount(frontPhoto);
    openNextStep([frontPhoto ?? addedPhotos[0], ...addedPhotos.slice(1)], recognisedInfo);
  });
  return (
    <FormPage
      footer={<Button text="下一步" kind="main" wide disabled={isRecognising} onPress={goToNextStep} />}
    >
      <Card style={styles.typeRow} onPress={certificateOptions.length > 1 ? selectCertificate : undefined}>
        <Text style={styles.typeText}>
          {certificateLabel ? '证件类型-' : '证件类型'}
          <Text style={styles.typeName}>{certificateLabel}</Text>
        </Text>
        {certificateOptions.length > 1 && <ChevronRight size={18} color={colors.arrow} />}
      </Card>
      <FormGroup>
        <Field error={errors.get('photos')}>
          <PhotoSlots
            certificateLabel={certificateLabel}
            sideCount={sideCount}
            photos={photos}
            onChange={changePhoto}
          />
        </Field>
      </FormGroup>
      {!!certificateOption?.ocrShow && <HospitalText html={certificateOption.ocrShow} muted />}
    </FormPage>
  );
}

const styles = StyleSheet.create({
  typeRow: { minHeight: 52, flexDirection: 'row', alignItems: 'center', paddingVertical: 14 },
  typeText: { flex: 1, fontSize: 16, lineHeight: 22 },
  typeName: { fontSize: 16, fontWeight: '600' },
});
