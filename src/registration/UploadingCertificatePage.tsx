import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormGroup, FormPage, FormRow } from '../trelliskit/form';
import { busy, toast } from '../trelliskit/overlay';
import { pickOne } from '../trelliskit/overlay/pickers';
import { readPhoto } from '../trelliskit/photos';
import { tell } from '../trelliskit/request';
import { useHeader } from '../trelliskit/screens/header';
import { useSubmit } from '../trelliskit/screens/hooks';
import { type ScreenProps, useOpen } from '../trelliskit/screens/navigation';
import { Button } from '../trelliskit/views';
import { AutoHeightHtmlView } from '../trelliskit/web/autoHeight';
import type { CertificatePhotos } from '.';
import { PhotoSlots } from './PhotoSlots';
import { certificateName, certificatesOf, mayRegister, photoFrom, recognise } from './registration';

/** Photographs the certificate; what the platform reads from it is shown next, to be checked. */
export function UploadingCertificatePage({ route }: ScreenProps<'UploadingCertificate_VEKOR'>) {
  const { registration } = route.params;
  const { config } = registration;
  const open = useOpen();
  const offered = certificatesOf(registration);
  const [certificate, setCertificate] = useState(offered[0]);
  const [photos, setPhotos] = useState<CertificatePhotos>([]);
  const [reading, setReading] = useState(false);
  useHeader({ title: '上传证件照' });
  const name = certificateName(config, certificate?.documentType);
  const sides = certificate?.documentFront && certificate.documentBack ? 2 : 1;

  const choose = async () => {
    const options = offered.map(value => ({ label: certificateName(config, value.documentType), value }));
    const chosen = await pickOne(options, certificate, '证件类型');
    if (chosen) setCertificate(chosen);
  };
  const goOn = useSubmit(async () => {
    if (!(await busy(mayRegister(registration)))) return;
    const taken = photos.slice(0, sides).filter(photo => photo !== undefined);
    if (taken.length < sides) return toast('请上传证件照');
    const certificateType = certificate?.documentType;
    if (!certificate?.frontCallOcrFalg)
      return open('FirstVisitRegistration_VEKOR', { registration, certificateType, photos: taken });
    setReading(true);
    const contents = await Promise.all(taken.map(readPhoto)).catch(() => undefined);
    const answer =
      contents && (await busy(recognise(registration, certificateType ?? '', contents), '正在识别'));
    setReading(false);
    if (!answer) return toast('图片已失效，请重新选择');
    if (!answer.ok) return tell(answer);
    const recognised = answer.data;
    const front = (await photoFrom(recognised?.patientCredentFront)) ?? taken[0];
    const shown = [front, ...taken.slice(1)];
    open('FirstVisitRegistration_VEKOR', { registration, certificateType, photos: shown, recognised });
  });
  return (
    <FormPage foot={<Button text="下一步" kind="main" wide disabled={reading} press={goOn} />}>
      <FormGroup>
        <FormRow label="证件类型" value={name} press={offered.length > 1 ? choose : undefined} />
      </FormGroup>
      <FormGroup>
        <View style={styles.photos}>
          <PhotoSlots
            name={name}
            sides={sides}
            photos={photos}
            put={(slot, photo) =>
              setPhotos(known => [0, 1].map(place => (place === slot ? photo : known[place])))
            }
          />
        </View>
      </FormGroup>
      {!!certificate?.ocrShow && <AutoHeightHtmlView htmlString={certificate.ocrShow} />}
    </FormPage>
  );
}

const styles = StyleSheet.create({ photos: { paddingVertical: 16 } });
