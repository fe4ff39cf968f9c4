/** Converts a bar code's bit string ("1101...") to an SVG path that is one unit wide per bit and one unit high. */
export const barsToSvgPath = (bars: string): string =>
  bars.replace(/0+|1+/g, (run, index) =>
    run[0] === '1' ? `M${index} 0h${run.length}v1h-${run.length}z` : '',
  );
