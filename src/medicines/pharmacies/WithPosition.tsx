import MapPinOff from 'lucide-react-native/icons/map-pin-off';
import type { Failure } from '../../trelliskit/request';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { LoadingCanBack, StateView } from '../../trelliskit/screens/states';
import { Button, ButtonRow } from '../../trelliskit/views';
import { getPhonePosition, openAppSettings, type Point } from '../../trelliskit/with-host/places';

interface WithPositionProps {
  /** The advice shown when location access is denied. Defaults to the error message from `getPhonePosition`. */
  advice?: string;
  children(position: Point): React.ReactElement;
}

/** Renders `children` with the phone's position. If the position is unavailable, shows why and what the user can do. */
export function WithPosition({ advice, children }: WithPositionProps) {
  const position = useLoad(getPhonePosition, [], { ignoresChanges: true });
  const { data, failure, loading } = position;
  if (data) return children(data);
  if (!failure || loading) return <LoadingCanBack />;
  return <NoPosition failure={failure} advice={advice} onRetry={position.reload} />;
}

interface NoPositionProps {
  failure: Failure;
  advice?: string;
  onRetry: Load<Point>['reload'];
}

function NoPosition({ failure, advice = failure.message, onRetry }: NoPositionProps) {
  if (failure.code !== 'denied')
    return (
      <StateView
        icon={MapPinOff}
        title={failure.message}
        action={<Button text="重新加载" kind="main" onPress={onRetry} />}
      />
    );
  return (
    <StateView
      icon={MapPinOff}
      title="定位服务未开启"
      text={advice}
      action={
        <ButtonRow>
          <Button text="重新加载" onPress={onRetry} />
          <Button text="去设置" kind="main" onPress={openAppSettings} />
        </ButtonRow>
      }
    />
  );
}
