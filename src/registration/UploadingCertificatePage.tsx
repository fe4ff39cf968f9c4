import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Field, FormGroup, FormPage, useFormErrors } from '../trelliskit/form';
import { pickOption } from '../trelliskit/overlay/pickers';
import { isSameName } from '../trelliskit/rules/person';
import { holderOf } from '../trelliskit/rules/validate';
import { closeService } from '../trelliskit/screens/closeService';
import { UNSAVED, useHeader } from '../trelliskit/screens/header';
import { useNavigate } from '../trelliskit/screens/navigation';
import { type Service, useService } from '../trelliskit/service';
import { useSubmit } from '../trelliskit/service/hooks';
import { Button, Card } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';
import type { StepProps } from '.';
import { HospitalText } from './HospitalText';
import { useHistoryLink, useOwnPhotos } from './hooks';
import { PhotoSlots } from './PhotoSlots';
import {
  type CertificatePhotos,
  certificateName,
  certificatesOf,
  isHostsOwn,
  mayRegister,
  OriginalPage,
  photoFrom,
  type Recognised,
  type Registration,
  readRecognised,
  recognise,
  residentNumber,
} from './registration';
import { withPhoto } from './stored';

/**
 * Checks that the ID document belongs to the selected member, and returns whether to continue. If the recognised name
 * or ID number doesn't match the member, the user chooses between retaking the photos and continuing.
 */
async function isHis(
  { showDialog }: Service,
  { patient }: Registration,
  { patientName, identityCard }: Recognised,
) {
  const { name = patientName } = patient ?? {};
  const number = patient && holderOf(identityCard) ? residentNumber(patient) : '';
  const isNamesake = !patientName || isSameName(patientName, name);
  if (isNamesake && (!number || number.toUpperCase() === identityCard.toUpperCase())) return true;
  const text = `证件上是“${isNamesake ? identityCard : patientName}”，不是所选的“${name}”本人。`;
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
  const offered = certificatesOf(registration);
  const [certificate, setCertificate] = useState(offered[0]);
  const [photos, setPhotos] = useState<CertificatePhotos>([]);
  const errors = useFormErrors({ photos });
  const [reading, setReading] = useState(false);
  // Photos passed to `own` are deleted when this screen unmounts. Later steps can still use the photos, because this
  // screen stays mounted beneath those steps.
  const own = useOwnPhotos();
  useHeader({
    title: '上传证件照',
    rightButton: useHistoryLink(registration, origin === OriginalPage.BindCard),
    onBack: isHostsOwn(registration) ? () => closeService(service) : undefined,
    leaveWarning: photos.some(Boolean) && UNSAVED,
  });
  const name = certificateName(config, certificate?.documentType);
  const sides = certificate?.documentFront && certificate.documentBack ? 2 : 1;

  const choose = async () => {
    const options = offered.map(value => ({ label: certificateName(config, value.documentType), value }));
    const selected = await pickOption(service, options, certificate, '证件类型');
    if (!selected || selected === certificate) return;
    setCertificate(selected);
    setPhotos([]); // discard the photos of the previously selected document type
  };
  const put = (slot: number, photo?: string) => {
    own(photo);
    setPhotos(known => withPhoto(known, slot, photo));
  };
  const goOn = useSubmit(async () => {
    // Check the account's limit on registrations, unless the user came from the first-visit registration screen. That
    // screen has already checked the limit.
    const isAsked = origin === OriginalPage.FirstVisitRegistration;
    if (!isAsked && !(await mayRegister(service, registration))) return;
    const taken = photos.slice(0, sides).filter(photo => photo !== undefined);
    if (errors.anyIn([['photos', taken.length < sides, '请上传证件照']])) return;
    const certificateType = certificate?.documentType;
    const check = (shown: CertificatePhotos, recognised?: Recognised) =>
      navigate('FirstVisitRegistration_VEKOR', { registration, certificateType, photos: shown, recognised });
    if (!certificate?.frontCallOcrFalg) return check(taken);
    setReading(true);
    const result = await busy(recognise(service, registration, certificateType ?? '', taken), '正在识别');
    setReading(false);
    if (!result.ok) return showError(result);
    // If nothing was recognised, pass blank details to the next step. Given `undefined`, that step would prefill the
    // selected member's details, which might not match the photographed document.
    const recognised = result.data ?? readRecognised(undefined);
    if (!(await isHis(service, registration, recognised))) return;
    const front = await photoFrom(recognised.patientCredentFront);
    own(front);
    check([front ?? taken[0], ...taken.slice(1)], recognised);
  });
  return (
    <FormPage footer={<Button text="下一步" kind="main" wide disabled={reading} onPress={goOn} />}>
      <Card style={styles.type} onPress={offered.length > 1 ? choose : undefined}>
        <Text style={styles.typeText}>
          {name ? '证件类型-' : '证件类型'}
          <Text style={styles.typeName}>{name}</Text>
        </Text>
        {offered.length > 1 && <ChevronRight size={18} color={colors.arrow} />}
      </Card>
      <FormGroup>
        <Field error={errors.get('photos')}>
          <PhotoSlots name={name} sides={sides} photos={photos} put={put} />
        </Field>
      </FormGroup>
      {!!certificate?.ocrShow && <HospitalText html={certificate.ocrShow} quiet />}
    </FormPage>
  );
}

const styles = StyleSheet.create({
  type: { minHeight: 52, flexDirection: 'row', alignItems: 'center', paddingVertical: 14 },
  typeText: { flex: 1, fontSize: 16, lineHeight: 22 },
  typeName: { fontSize: 16, fontWeight: '600' },
});
