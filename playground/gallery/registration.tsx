import { registrationRoutes } from '../../src/registration';
import { useOpen } from '../../src/trelliskit/screens/navigation';
import { launchText } from '../../src/trelliskit/session';
import { Button, ScrollPage } from '../../src/trelliskit/views';
import type { Piece } from './piece';

/** Card binding registers adults only; this is how the other roads through a registration are tried. */
function Registrations() {
  const open = useOpen();
  const begin = (originalPage: '1' | '2') => () =>
    open('FirstVisitRegistrationRootPage_VEKOR', { originalPage, hospitalNo: launchText('hospitalNo') });
  return (
    <ScrollPage>
      <Button text="成人、儿童、新生儿，可暂存" wide press={begin('1')} />
      <Button text="咨询前填写就诊信息" wide press={begin('2')} />
    </ScrollPage>
  );
}

export const registrationPieces: Record<string, Piece> = {
  registration: { title: '首诊建档', View: Registrations, routes: registrationRoutes },
};
