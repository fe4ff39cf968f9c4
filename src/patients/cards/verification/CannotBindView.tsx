import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { useCloseScreen } from '../../../trelliskit/screens/navigation';
import { StateView } from '../../../trelliskit/screens/states';
import { Button } from '../../../trelliskit/views';

/** Shows why card binding cannot continue, with a back button. This view is shown instead of a verification form. */
export function CannotBindView({ text }: { text: string }) {
  const closeScreen = useCloseScreen();
  return (
    <StateView
      icon={CircleAlert}
      title={text}
      action={<Button text="好的" kind="main" onPress={() => closeScreen()} />}
    />
  );
}
