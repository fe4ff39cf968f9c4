import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { useLeave } from '../../../trelliskit/screens/navigation';
import { StateView } from '../../../trelliskit/screens/states';
import { Button } from '../../../trelliskit/views';

/** Explains why a card can't be bound this way. Shown instead of a form that could not succeed. */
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
