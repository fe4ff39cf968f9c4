/** Converts a bar code's bit string ("1101...") to an SVG path that is one unit wide per bit and one unit high. */
export const barsToSvgPath = (bars: string): string =>
  [...bars.matchAll(/1+/g)].map(({ 0: { length }, index }) => `M${index} 0h${length}v1h-${length}z`).join('');
