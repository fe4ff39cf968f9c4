import MapPinOff from 'lucide-react-native/icons/map-pin-off';
import type { Failure } from '../../trelliskit/request';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { LoadingCanBack, MessageView } from '../../trelliskit/screens/states';
import { Button, ButtonRow } from '../../trelliskit/views';
import { type Coordinates, getPhonePosition, openAppSettings } from '../../trelliskit/with-host/places';

interface WithPositionProps {
  /** The advice shown when location access is denied. Defaults to the error message from `getPhonePosition`. */
  advice?: string;
  children(position: Coordinates): React.ReactElement;
}

/** Renders `children` with the phone's position. If the position is unavailable, shows why and what the user can do. */
export function WithPosition({ advice, children }: WithPositionProps) {
  const position = useLoad(getPhonePosition, [], { ignoresChanges: true });
  const { data, failure, loading } = position;
  if (data) return children(data);
  if (!failure || loading) return <LoadingCanBack />;
  return <PositionErrorView failure={failure} advice={advice} onRetry={position.reload} />;
}

interface PositionErrorViewProps {
  failure: Failure;
  advice?: string;
  onRetry: Load<Coordinates>['reload'];
}

function PositionErrorView({ failure, advice = failure.message, onRetry }: PositionErrorViewProps) {
  if (failure.code !== 'denied')
    return (
      <MessageView
        icon={MapPinOff}
        title={failure.message}
        action={<Button text="重新加载" kind="main" onPress={onRetry} />}
      />
    );
  return (
    <MessageView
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
