import { barsToSvgPath } from '../../src/trelliskit/rules/barsToSvgPath';
import { encodeBars } from '../../src/trelliskit/rules/encodeBars';

/**
 * Returns an SVG barcode for the text, standing in for the platform's barcode service. The picture is empty if the text
 * can't be encoded, for example because it contains Chinese characters.
 */
export function barcodePicture(text: string): string {
  const bars = encodeBars(text);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${2 * bars.length}" height="80" viewBox="0 0 ${bars.length} 1" preserveAspectRatio="none"><path d="${barsToSvgPath(bars)}"/></svg>`;
}
