import { StackActions, useNavigation } from '@react-navigation/native';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { ScanPage } from '../../trelliskit/screens/scanPage';

/** Reads one QR code and gives it back to the screen that asked, as its parameter `scanned`. */
export function ScanQueryCode({ route }: ScreenProps<'ScanQueryCode'>) {
  const navigation = useNavigation();
  const read = (text: string) => {
    if (!navigation.isFocused()) return; // it was left just before
    navigation.dispatch(StackActions.popTo(route.params.backTo, { scanned: { text } }, { merge: true }));
  };
  return <ScanPage title="扫码二维码" hint="将二维码放入框内，即可自动扫描" read={read} />;
}
