// Invoice settings that depend on the hospital's region. If `portal` is not set, the hint about verifying invoices is
// hidden. If `serviceAccount` has no QR code, the screen that would show the code shows a notice instead.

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
  /**
   * The official WeChat account where patients of the PELOV edition look up their invoices. `receiptQrCode` is the QR
   * code for following the account, as a base64 JPEG.
   */
  serviceAccount: { receiptId: string; receiptQrCode: string };
} = { serviceAccount: { receiptId: 'PELOV', receiptQrCode: '' } };
