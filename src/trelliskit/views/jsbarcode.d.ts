// The kinds of bar code that are needed, without the library's others.

interface BarCodeEncoder {
  valid(): boolean;
  /** The bars as "1", the gaps as "0". */
  encode(): { data: string };
}

declare module 'jsbarcode/bin/barcodes/CODE128/CODE128_AUTO' {
  const Code128: new (text: string, options: object) => BarCodeEncoder;
  export default Code128;
}

declare module 'jsbarcode/bin/barcodes/CODE39' {
  export const CODE39: new (text: string, options: object) => BarCodeEncoder;
}
