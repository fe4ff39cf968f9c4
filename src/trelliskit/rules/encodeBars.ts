import Code128 from 'jsbarcode/bin/barcodes/CODE128/CODE128_AUTO';

/**
 * Encodes text as a CODE128 pattern such as "1101...", where 1 is black and 0 is white. Returns "" if the text is empty
 * or can't be encoded.
 */
export function encodeBars(text: string): string {
  const encoder = new Code128(text, {});
  return text && encoder.valid() ? encoder.encode().data : '';
}
