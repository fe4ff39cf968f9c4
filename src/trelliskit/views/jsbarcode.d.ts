// Types for two of the library's bar code encoders. The app imports these encoders directly, so that the other encoders
// stay out of the bundle.

interface BarCodeEncoder {
  valid(): boolean;
  /** Returns the encoded bar code, with "1" for a bar and "0" for a gap. */
  encode(): { data: string };
}

declare module 'jsbarcode/bin/barcodes/CODE128/CODE128_AUTO' {
  const Code128: new (text: string, options: object) => BarCodeEncoder;
  export default Code128;
}

declare module 'jsbarcode/bin/barcodes/CODE39' {
  export const CODE39: new (text: string, options: object) => BarCodeEncoder;
}
