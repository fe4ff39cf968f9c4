// What belongs to a hospital's region and not to the system. Where a value is missing, its hint isn't shown.

interface BillPortal {
  /** The finance department's site, its address, and the system on it that checks bills. */
  name: string;
  address: string;
  system: string;
}

export const invoiceSettings: {
  portal?: BillPortal;
  /** PELOV's picture that leads to its service account: a JPEG as base64 text. */
  serviceAccount: { receiptId: string; receiptQrCode: string };
} = { serviceAccount: { receiptId: 'PELOV', receiptQrCode: '' } };
