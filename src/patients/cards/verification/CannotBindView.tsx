import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { useCloseScreen } from '../../../trelliskit/screens/navigation';
import { MessageView } from '../../../trelliskit/screens/states';
import { Button } from '../../../trelliskit/views';

/** Shows why card binding cannot continue, with a back button. This view is shown instead of a verification form. */
export function CannotBindView({ reason }: { reason: string }) {
  const closeScreen = useCloseScreen();
  return (
    <MessageView
      icon={CircleAlert}
      title={reason}
      action={<Button text="好的" kind="main" onPress={() => closeScreen()} />}
    />
  );
}
