/** The argument that the chart passes to a callback: an axis value or a point of a series. */
type ChartPoint = string | number | { name: string; value: string | number };

/**
 * Callback factories that run in the chart's web page. Chart options refer to these factories by name, so that the
 * options contain only plain data.
 */
export const callbackFactories = {
  /**
   * Creates a formatter that replaces an axis value or a point's name with its label from `texts`. A value or name that
   * has no label is returned unchanged.
   */
  textOf: (texts: Record<string, string>) => (point: ChartPoint) => {
    const name = String(typeof point === 'object' ? point.name : point);
    return texts[name] ?? name;
  },

  /** Creates a callback that picks a colour by whether a value is below, within or above the normal range. */
  colorOf:
    ({ low, high, colors }: { low: number; high: number; colors: readonly [string, string, string] }) =>
    (point: ChartPoint) => {
      const value = Number(typeof point === 'object' ? point.value : point);
      const [belowColor, normalColor, aboveColor] = colors;
      if (value < low) return belowColor;
      return value > high ? aboveColor : normalColor;
    },
};
