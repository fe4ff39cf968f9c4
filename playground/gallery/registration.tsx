import { registrationRoutes } from '../../src/registration';
import { parseConfig, registrationOperations } from '../../src/registration/registration';
import { useNavigate } from '../../src/trelliskit/screens/navigation';
import { useService } from '../../src/trelliskit/service';
import { Button, ScrollPage } from '../../src/trelliskit/views';
import type { GalleryExample } from './example';

const info = {
  certificateType: '1',
  patientName: '林知夏',
  identityCard: '110101199203140029',
  sex: '2',
  birthday: '1992-03-14',
  familyAddress: '云溪市云栖路88号',
  nation: '',
  patientHead: '',
};

/**
 * Shows buttons that open three variants of first-visit registration. The gallery offers these variants because the
 * card binding screens don't lead to them.
 */
function Registrations() {
  const { launchText, call, showError, busy } = useService();
  const navigate = useNavigate();
  const hospitalNo = launchText('hospitalNo');
  const openRegistration = (originalPage: '1' | '2') => () =>
    navigate('FirstVisitRegistrationRootPage_VEKOR', { originalPage, hospitalNo });
  const openGeneric = async () => {
    const result = await busy(
      call(registrationOperations.queryfirstvisitconfig, { hospitalNo }, { parse: parseConfig }),
    );
    if (!result.ok) return showError(result);
    const registration = {
      hospitalNo,
      origin: '1',
      patientType: '1',
      config: result.data ?? parseConfig({}),
    } as const;
    navigate('RegistrationForm_VEKOR', { registration, info, photos: [] });
  };
  return (
    <ScrollPage>
      <Button text="成人、儿童、新生儿，可暂存" wide onPress={openRegistration('1')} />
      <Button text="咨询前填写就诊信息" wide onPress={openRegistration('2')} />
      <Button text="通用登记表" wide onPress={openGeneric} />
    </ScrollPage>
  );
}

export const registrationExamples: Record<string, GalleryExample> = {
  registration: { title: '首诊建档', View: Registrations, routes: registrationRoutes },
};
