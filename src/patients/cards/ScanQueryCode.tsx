import { StackActions, useNavigation } from '@react-navigation/native';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { ScanPage } from '../../trelliskit/screens/scanPage';

/** Scans one QR code and returns to the calling screen with the route parameter `scanned: { text }`. */
export function ScanQueryCode({ route }: ScreenProps<'ScanQueryCode'>) {
  const navigation = useNavigation();
  const handleCode = (text: string) => {
    if (!navigation.isFocused()) return; // the user has just left the scanner
    navigation.dispatch(StackActions.popTo(route.params.backTo, { scanned: { text } }, { merge: true }));
  };
  return <ScanPage title="扫码二维码" instruction="将二维码放入框内，即可自动扫描" onScan={handleCode} />;
}
