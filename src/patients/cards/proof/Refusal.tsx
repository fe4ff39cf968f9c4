import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { useLeave } from '../../../trelliskit/screens/navigation';
import { StateView } from '../../../trelliskit/screens/states';
import { Button } from '../../../trelliskit/views';

/** Why a card can't be bound in this way, in place of a form that would lead nowhere. */
export function Refusal({ text }: { text: string }) {
  const leave = useLeave();
  return (
    <StateView
      icon={CircleAlert}
      title={text}
      action={<Button text="好的" kind="main" press={() => leave()} />}
    />
  );
}
