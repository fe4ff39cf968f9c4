import { useState } from 'react';
import { deviceOS } from '../../trelliskit/device/platform';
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
const DOCTOR_ID_PREFIX = 'dUserId';

/** Scans a doctor's QR code and opens the doctor's page. Any other code opens the scan result screen. */
export function ScanQueryCodePage() {
  const navigate = useNavigate();
  const handleCode = (text: string) => {
    const [, dUserId] = text.split(DOCTOR_ID_PREFIX);
    if (dUserId === undefined) navigate('ScanWebViewPage', { scanResult: text }, { replace: true });
    else navigate('DoctorDetailPage', { dUserId }, { replace: true });
  };
  return (
    <ScanPage title="医生二维码" instruction="将医生的二维码放入框内，即可自动扫描" onScan={handleCode} />
  );
}

/**
 * Whether scanned URLs open in a web view. False on Android, because QR codes are untrusted and Android's web view
 * allows camera access and downloads without a prompt.
 */
const canShowWebPages = deviceOS !== 'android';

/**
 * Shows the content of a scanned QR code. On Android, a web address is shown as text, with a button that opens the
 * browser. Elsewhere, a web address opens in a web view. Content that is not a web address is shown as text.
 */
export function ScanWebViewPage({ route }: ScreenProps<'ScanWebViewPage'>) {
  const service = useService();
  const { scanResult } = route.params;
  // Convert an App Store link ("itms-apps:") to its https equivalent, which every phone can display.
  const url = scanResult.replace(/^itms-apps:/i, 'https:');
  const isWebAddress = /^https?:\/\//i.test(url);
  const [currentUrl, setCurrentUrl] = useState(url);
  const openBrowser = () => openWebsite(service, currentUrl);
  useHeader({
    title: '扫描结果',
    subtitle: hostNameOf(currentUrl),
    rightButton: isWebAddress && canShowWebPages ? ['浏览器打开', openBrowser] : undefined,
  });
  if (isWebAddress && canShowWebPages)
    return <HtmlView url={url} javaScriptEnabled onLoad={newUrl => setCurrentUrl(newUrl || url)} />;
  return (
    <>
      <ScrollPage>
        <Card>
          <Text selectable>{scanResult}</Text>
        </Card>
      </ScrollPage>
      {isWebAddress && (
        <Footer>
          <Button text="用浏览器打开" kind="main" wide onPress={openBrowser} />
        </Footer>
      )}
    </>
  );
}
