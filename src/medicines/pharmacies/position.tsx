import MapPinOff from 'lucide-react-native/icons/map-pin-off';
import type { Failure } from '../../trelliskit/request';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { LoadingCanBack, StateView } from '../../trelliskit/screens/states';
import { Button, ButtonRow } from '../../trelliskit/views';
import { openAppSettings, type Point, phonePosition } from '../../trelliskit/with-host/places';

interface AroundHereProps {
  children(here: Point): React.ReactElement;
}

/** What needs the phone's position; where it can't be known it says why, and what to do about it. */
export function AroundHere({ children }: AroundHereProps) {
  const position = useLoad(phonePosition, []);
  const { data, failed, loading } = position;
  if (data) return children(data);
  return failed && !loading ? <NoPosition failed={failed} retry={position.reload} /> : <LoadingCanBack />;
}

function NoPosition({ failed, retry }: { failed: Failure; retry: Load<Point>['reload'] }) {
  if (failed.code !== 'denied')
    return (
      <StateView
        icon={MapPinOff}
        title={failed.message}
        action={<Button text="重新加载" kind="main" press={retry} />}
      />
    );
  return (
    <StateView
      icon={MapPinOff}
      title="定位服务未开启"
      text={failed.message}
      action={
        <ButtonRow>
          <Button text="重新加载" press={retry} />
          <Button text="去设置" kind="main" press={openAppSettings} />
        </ButtonRow>
      }
    />
  );
}
