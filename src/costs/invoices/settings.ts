// Invoice settings that depend on the hospital's region.

interface VerificationSite {
  /** The name of the provincial finance department's website. */
  name: string;
  url: string;
  /** The name of the website's section for verifying invoices. */
  sectionName: string;
}

export const invoiceSettings: {
  /** The website for verifying invoices. If omitted, the hint about verifying invoices is hidden. */
  verificationSite?: VerificationSite;
  /**
   * The official WeChat account where patients of the PELOV edition look up their invoices. `receiptQrCode` is the
   * account's QR code, as a base64 JPEG. If it is empty, the screen shows a notice instead. `receiptId` is the saved
   * image's file name, without the extension.
   */
  wechatAccount: { receiptId: string; receiptQrCode: string };
} = { wechatAccount: { receiptId: 'PELOV', receiptQrCode: '' } };
