// Invoice settings that depend on the hospital's region. The screens omit the `portal` hint or the service account's QR
// code if that setting is empty.

interface BillPortal {
  /**
   * The name of the finance department's website. `address` is the website's URL, and `system` names the section that
   * verifies invoices.
   */
  name: string;
  address: string;
  system: string;
}

export const invoiceSettings: {
  portal?: BillPortal;
  /** The QR code of PELOV's WeChat service account, as a base64 JPEG. */
  serviceAccount: { receiptId: string; receiptQrCode: string };
} = { serviceAccount: { receiptId: 'PELOV', receiptQrCode: '' } };
