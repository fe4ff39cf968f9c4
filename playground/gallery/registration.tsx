import { registrationRoutes } from '../../src/registration';
import { readConfig, registrations } from '../../src/registration/registration';
import { useNavigate } from '../../src/trelliskit/screens/navigation';
import { useService } from '../../src/trelliskit/service';
import { Button, ScrollPage } from '../../src/trelliskit/views';
import type { Piece } from './piece';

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
  const open = useNavigate();
  const hospitalNo = launchText('hospitalNo');
  const begin = (originalPage: '1' | '2') => () =>
    open('FirstVisitRegistrationRootPage_VEKOR', { originalPage, hospitalNo });
  const openGeneric = async () => {
    const answer = await busy(
      call(registrations.queryfirstvisitconfig, { hospitalNo }, { parse: readConfig }),
    );
    if (!answer.ok) return showError(answer);
    const registration = {
      hospitalNo,
      origin: '1',
      type: '1',
      config: answer.data ?? readConfig({}),
    } as const;
    open('RegistrationForm_VEKOR', { registration, info, photos: [] });
  };
  return (
    <ScrollPage>
      <Button text="成人、儿童、新生儿，可暂存" wide onPress={begin('1')} />
      <Button text="咨询前填写就诊信息" wide onPress={begin('2')} />
      <Button text="通用登记表" wide onPress={openGeneric} />
    </ScrollPage>
  );
}

export const registrationPieces: Record<string, Piece> = {
  registration: { title: '首诊建档', View: Registrations, routes: registrationRoutes },
};
