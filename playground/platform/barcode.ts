import Code128 from 'jsbarcode/bin/barcodes/CODE128/CODE128_AUTO';
import { barsToSvgPath } from '../../src/trelliskit/rules/barsToSvgPath';

/** Returns an SVG barcode for the text, standing in for the platform's barcode service. */
export function barcodePicture(text: string): string {
  const bars = text && new Code128(text, {}).encode().data;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${2 * bars.length}" height="80" viewBox="0 0 ${bars.length} 1" preserveAspectRatio="none"><path d="${barsToSvgPath(bars)}"/></svg>`;
}
