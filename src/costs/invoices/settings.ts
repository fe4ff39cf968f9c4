// Invoice settings that depend on the hospital's region. If `portal` is not set, the screens omit the hint about
// verifying invoices. If `receiptQrCode` is empty, the screens omit the WeChat account's QR code.

interface BillPortal {
  /** The name of the finance department's website. */
  name: string;
  /** The website's URL. */
  address: string;
  /** The name of the website's section for verifying invoices. */
  system: string;
}

export const invoiceSettings: {
  portal?: BillPortal;
  /** PELOV's WeChat service account for invoices. `receiptQrCode` is the account's QR code, as a base64 JPEG. */
  serviceAccount: { receiptId: string; receiptQrCode: string };
} = { serviceAccount: { receiptId: 'PELOV', receiptQrCode: '' } };
