// Invoice settings that depend on the hospital's region. A hint whose setting is missing isn't shown.

interface BillPortal {
  /** The name of the finance department's website. `address` is its URL, `system` its invoice verification system. */
  name: string;
  address: string;
  system: string;
}

export const invoiceSettings: {
  portal?: BillPortal;
  /** The QR code of PELOV's WeChat service account, as a base64 JPEG. */
  serviceAccount: { receiptId: string; receiptQrCode: string };
} = { serviceAccount: { receiptId: 'PELOV', receiptQrCode: '' } };
