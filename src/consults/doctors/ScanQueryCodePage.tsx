import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useOpen } from '../../trelliskit/screens/navigation';
import { ScanPage } from '../../trelliskit/screens/scanPage';
import { Card, ScrollPage } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { HtmlView } from '../../trelliskit/web/htmlView';

/** What stands before the doctor's id in a doctor's code. */
const DOCTOR = 'dUserId';

/** Reads a doctor's QR code; any other is shown. */
export function ScanQueryCodePage() {
  const open = useOpen();
  const read = (text: string) => {
    const [, dUserId] = text.split(DOCTOR);
    if (dUserId === undefined) open('ScanWebViewPage', { scanResult: text }, { instead: true });
    else open('DoctorDetailPage', { dUserId }, { instead: true });
  };
  return <ScanPage title="医生二维码" hint="将医生的二维码放入框内，即可自动扫描" read={read} />;
}

/** A scanned address opens; anything else is only text, whatever it looks like. */
export function ScanWebViewPage({ route }: ScreenProps<'ScanWebViewPage'>) {
  const { scanResult } = route.params;
  useHeader({ title: '扫描结果' });
  if (/^https?:\/\//i.test(scanResult)) return <HtmlView url={scanResult} scripts />;
  return (
    <ScrollPage>
      <Card>
        <Text selectable>{scanResult}</Text>
      </Card>
    </ScrollPage>
  );
}
