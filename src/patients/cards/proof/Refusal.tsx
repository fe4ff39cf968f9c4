import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { useLeave } from '../../../trelliskit/screens/navigation';
import { StateView } from '../../../trelliskit/screens/states';
import { Button } from '../../../trelliskit/views';

/** Replaces a verification form when the card binding can't continue. Shows the reason and a button that goes back. */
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
