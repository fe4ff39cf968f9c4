import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, Card, ScrollPage } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { saveQrCode } from './invoice';
import { invoiceSettings } from './settings';

const QR_CODE_ERROR = '二维码加载失败，请返回重试';
/** Tells the user that invoices can be printed at the hospital's printing desk. */
const PRINTING_HINT =
  '电子票据和纸质票据具有同样的法律效力，如需打印电子票据板式文件，可线下前往医院电子票据打印窗口打印。';

interface QrCodePageProps {
  instruction: string;
  lookupHint: string;
  qrCode: { receiptId: string; receiptQrCode: string };
  onBack(): void;
}

/** Shows a QR code that the user can save and scan, with instructions. */
function QrCodePage({ instruction, lookupHint, qrCode, onBack }: QrCodePageProps) {
  const { service, toast } = useService();
  const { receiptId, receiptQrCode } = qrCode;
  const [isQrCodeBroken, setIsQrCodeBroken] = useState(!receiptQrCode);
  const { primary } = usePalette();
  useHeader({ title: '我的发票' });
  const save = useSubmit(async () => {
    if (isQrCodeBroken) toast(QR_CODE_ERROR);
    else await saveQrCode(service, receiptId, receiptQrCode);
  });
  return (
    <ScrollPage>
      <Card style={styles.card}>
        <Text style={styles.instruction}>{instruction}</Text>
        {isQrCodeBroken ? (
          <View style={[styles.qrCode, styles.qrCodePlaceholder]}>
            <Text style={styles.instruction}>{QR_CODE_ERROR}</Text>
          </View>
        ) : (
          <Pressable onLongPress={save} accessibilityRole="image" accessibilityLabel="二维码">
            <Image
              style={styles.qrCode}
              source={{ uri: `data:image/jpeg;base64,${receiptQrCode}` }}
              onError={() => setIsQrCodeBroken(true)}
            />
          </Pressable>
        )}
        <Button text="保存二维码" kind="main" wide onPress={save} />
      </Card>
      {!!lookupHint && <Text style={styles.hint}>{lookupHint}</Text>}
      <Text style={styles.hint}>
        <Text style={[styles.hint, { color: primary }]}>温馨提示：</Text>
        {PRINTING_HINT}
      </Text>
      <Button text="返回上一页" kind="outlined" wide onPress={onBack} />
    </ScrollPage>
  );
}

export function InvoiceDetailPage({ route }: ScreenProps<'MyInvoiceDetail'>) {
  const closeScreen = useCloseScreen();
  const { verificationSite } = invoiceSettings;
  return (
    <QrCodePage
      instruction="长按二维码保存图片到手机，使用微信【扫一扫】，领取电子票据到卡包"
      lookupHint={
        verificationSite
          ? `查验票据请登录${verificationSite.name}：${verificationSite.url}内“${verificationSite.sectionName}”查验、下载。`
          : ''
      }
      qrCode={route.params.item}
      onBack={() => closeScreen()}
    />
  );
}

/**
 * Shows the QR code of the WeChat service account where users look up their invoices. If no QR code is configured,
 * directs the user to the hospital's printing desk.
 */
export function ServiceAccountPage() {
  const service = useService();
  const { wechatAccount } = invoiceSettings;
  useHeader({ title: '我的发票' });
  if (!wechatAccount.receiptQrCode)
    return <EmptyView icon={ReceiptText} title="温馨提示" text={PRINTING_HINT} />;
  return (
    <QrCodePage
      instruction="长按二维码保存图片到手机，使用微信【扫一扫】，扫码关注查询电子票据"
      lookupHint="扫码关注【电子票据】公众号，查阅电子票"
      qrCode={wechatAccount}
      onBack={() => closeService(service)}
    />
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 20, paddingVertical: 24 },
  instruction: { fontSize: 15, lineHeight: 23, textAlign: 'center' },
  qrCode: { width: 165, height: 165 },
  qrCodePlaceholder: { justifyContent: 'center', padding: 12, backgroundColor: colors.page },
  hint: { fontSize: 14, lineHeight: 22, color: colors.tertiaryText },
});
