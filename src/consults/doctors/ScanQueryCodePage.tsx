import { useState } from 'react';
import { platform } from '../../trelliskit/device/platform';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useNavigate } from '../../trelliskit/screens/navigation';
import { ScanPage } from '../../trelliskit/screens/scanPage';
import { useService } from '../../trelliskit/service';
import { Button, Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { HtmlView } from '../../trelliskit/web/htmlView';
import { hostNameOf } from '../../trelliskit/web/policy';
import { openWebsite } from '../../trelliskit/with-host/places';

/** The text that precedes the doctor's ID in a doctor's QR code. */
const DOCTOR = 'dUserId';

/** Scans a doctor's QR code and opens the doctor's page. Any other code opens the scan result screen. */
export function ScanQueryCodePage() {
  const open = useNavigate();
  const read = (text: string) => {
    const [, dUserId] = text.split(DOCTOR);
    if (dUserId === undefined) open('ScanWebViewPage', { scanResult: text }, { replace: true });
    else open('DoctorDetailPage', { dUserId }, { replace: true });
  };
  return <ScanPage title="医生二维码" instruction="将医生的二维码放入框内，即可自动扫描" onScan={read} />;
}

/**
 * Whether scanned URLs open in a web view. False on Android, because QR codes are untrusted and Android's web view
 * allows camera access and downloads without a prompt.
 */
const showsPages = platform !== 'android';

/**
 * Shows the content of a scanned QR code. On Android, a web address is shown as text, with a button that opens the
 * browser. Elsewhere, a web address opens in a web view. Content that is not a web address is shown as text.
 */
export function ScanWebViewPage({ route }: ScreenProps<'ScanWebViewPage'>) {
  const service = useService();
  const { scanResult } = route.params;
  // Convert an App Store link ("itms-apps:") to its https equivalent, which every phone can display.
  const address = scanResult.replace(/^itms-apps:/i, 'https:');
  const isPage = /^https?:\/\//i.test(address);
  const [shown, setShown] = useState(address);
  const leadOut = () => openWebsite(service, shown);
  useHeader({
    title: '扫描结果',
    subtitle: hostNameOf(shown),
    rightButton: isPage && showsPages ? ['浏览器打开', leadOut] : undefined,
  });
  if (isPage && showsPages)
    return <HtmlView url={address} scripts onLoad={now => setShown(now || address)} />;
  return (
    <>
      <ScrollPage>
        <Card>
          <Text selectable>{scanResult}</Text>
        </Card>
      </ScrollPage>
      {isPage && (
        <Footer>
          <Button text="用浏览器打开" kind="main" wide onPress={leadOut} />
        </Footer>
      )}
    </>
  );
}
