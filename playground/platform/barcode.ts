import Code128 from 'jsbarcode/bin/barcodes/CODE128/CODE128_AUTO';

/** What the platform's service answers for a text: a picture of its bars. */
export function barcodePicture(text: string): string {
  const bars = text && new Code128(text, {}).encode().data;
  const path = [...bars.matchAll(/1+/g)].map(
    ({ 0: { length }, index }) => `M${index} 0h${length}v40h-${length}z`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${2 * bars.length}" height="80" viewBox="0 0 ${bars.length} 40" preserveAspectRatio="none"><path d="${path.join('')}"/></svg>`;
}
