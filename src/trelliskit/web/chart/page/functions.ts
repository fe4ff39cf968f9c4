/** What a chart hands to a function: an axis' value, or a point of a series. */
type Point = string | number | { name: string; value: string | number };

/** Functions that options can name. They run in the page, so options themselves stay plain data. */
export const functions = {
  /** A label's text by the value or the point's name that it stands for. */
  textOf: (texts: Record<string, string>) => (point: Point) => {
    const name = String(typeof point === 'object' ? point.name : point);
    return texts[name] ?? name;
  },

  /** The colour of a value below, within or above its normal range. */
  judge:
    ({ low, high, colors }: { low: number; high: number; colors: readonly [string, string, string] }) =>
    (point: Point) => {
      const value = Number(typeof point === 'object' ? point.value : point);
      return colors[value < low ? 0 : value > high ? 2 : 1];
    },
};
