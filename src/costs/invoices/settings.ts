// Invoice settings that depend on the hospital's region. If `portal` is not set, the screens omit the hint about
// verifying invoices. If `receiptQrCode` is empty, the screens omit the WeChat account's QR code.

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
