/** The bars of a code ("1101...") as the path of a drawing that is as wide as the code is long, and 1 high. */
export const pathOfBars = (bars: string): string =>
  [...bars.matchAll(/1+/g)].map(({ 0: { length }, index }) => `M${index} 0h${length}v1h-${length}z`).join('');
