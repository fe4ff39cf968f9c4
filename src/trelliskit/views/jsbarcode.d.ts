// Types for the two bar code encoders that are imported directly, to keep the library's other formats out of the
// bundle.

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
