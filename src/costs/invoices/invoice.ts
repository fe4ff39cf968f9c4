import { saveToAlbum } from '../../trelliskit/device/album';
import { ensurePermission, hasPermission } from '../../trelliskit/device/permissions';
import { recordParser, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';

/** Parses an invoice. `receiptQrCode` is the QR code that links to the invoice, as a base64 JPEG. */
export const parseInvoice = recordParser({
  receiptId: textOf,
  payAmount: textOf,
  payTime: textOf,
  receiptQrCode: textOf,
});
export type ElectronicInvoice = ReturnType<typeof parseInvoice>;

async function requestStoragePermission({ showDialog }: Service): Promise<boolean> {
  if (await hasPermission('storage')) return true;
  const buttonIndex = await showDialog({
    title: '申请存储权限',
    text: '为了保证您能正常下载二维码，需要授权存储权限。如果您拒绝授权，下载二维码功能将无法使用，不影响您其他功能的使用。',
    buttons: ['取消', '授权'],
  });
  return buttonIndex === 1 && ensurePermission('storage');
}

/** Returns a file name for the invoice, sanitising the ID so that the path cannot point to another folder. */
const fileNameOf = (receiptId: string) => `${receiptId.replace(/[^\w.-]/g, '_').replace(/^\.+/, '_')}.png`;

/** Saves a base64 QR code image to the phone's photo album, if the user grants storage permission. */
export async function saveQrCode(
  { service, toast }: Service,
  receiptId: string,
  base64: string,
): Promise<void> {
  if (!(await requestStoragePermission(service))) return;
  try {
    await saveToAlbum(fileNameOf(receiptId), base64);
    toast('图片保存成功');
  } catch {
    toast('图片保存失败');
  }
}
