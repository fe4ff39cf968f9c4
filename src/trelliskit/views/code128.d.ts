/** The one kind of bar code that is needed, without the library's others. */
declare module 'jsbarcode/bin/barcodes/CODE128/CODE128_AUTO' {
  export default class {
    constructor(text: string, options: object);
    valid(): boolean;
    /** The bars as "1", the gaps as "0". */
    encode(): { data: string };
  }
}
