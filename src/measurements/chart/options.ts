import { normalizeTime } from '../../trelliskit/rules/dates';
import { numberOf } from '../../trelliskit/rules/json';
import { colors } from '../../trelliskit/views/theme';
import type { ChartOption } from '../../trelliskit/web/chart';
import { type MeasurementKind, measurementRatingOf } from '../kinds';
import type { Measurement } from '../measurement';
import { shortDateText, timeOfDay } from '../times';

/** The label and the bar colour for each rating of a measurement (low, normal or high). */
export const ratingStyles = {
  low: { label: '偏低', barColor: '#75B4FF' },
  normal: { label: '正常', barColor: '#74C8B5' },
  high: { label: '偏高', barColor: '#6E81FA' },
} as const;

/** Returns the index of the newest measurement. The platform may send the list oldest first or newest first. */
export const newestIndexOf = (measurements: readonly Measurement[]) =>
  measurements.reduce(
    (newestIndex, { time }, index) =>
      normalizeTime(time) >= normalizeTime(measurements[newestIndex]?.time ?? '') ? index : newestIndex,
    0,
  );

/**
 * Returns the percentage of a chart that is visible without scrolling: usually enough for four measurements. Charts of up
 * to eight blood pressures or blood sugars have formulas of their own.
 */
function visiblePercentOf({ name }: MeasurementKind, count: number): number {
  if (count < 4) return 100;
  if (name === 'pressure' && count <= 8) return 94 - (count / 8) * 50;
  if (name === 'sugar' && count <= 8) return 94 - (count / 4) * 30;
  return (3 / (count - 1)) * 100;
}

/** Returns the chart's initial visible range, in percent. The range includes the newest measurement. */
export function visibleRangeOf(kind: MeasurementKind, measurements: readonly Measurement[]) {
  const lastIndex = measurements.length - 1;
  const visiblePercent = visiblePercentOf(kind, measurements.length);
  const end = lastIndex ? Math.max(visiblePercent, (newestIndexOf(measurements) / lastIndex) * 100) : 100;
  return { start: end - visiblePercent, end };
}

/**
 * Returns the gap between the plot area and the date labels, in pixels. The blood pressure chart needs a larger gap,
 * because it shows the diastolic value below its point.
 */
const labelGapOf = (kind: MeasurementKind) => (kind.name === 'pressure' ? 26 : 8);
const DATE_LABEL_HEIGHT = 34;
const SLIDER_HEIGHT = 18;
/** How far the zoom slider's handles extend beyond the ends of its track, in pixels. */
const HANDLE_OVERHANG = 12;

const plainAxis = { axisTick: { show: false }, axisLine: { show: false } };

/** Returns the options shared by all charts: the grid, the value axis and the visible range. */
function commonOptionsOf(kind: MeasurementKind, measurements: readonly Measurement[]) {
  const visibleRange = visibleRangeOf(kind, measurements);
  const isScrollable = visibleRange.end - visibleRange.start < 100;
  return {
    animation: false,
    grid: {
      left: 30,
      right: 0,
      top: 28,
      bottom: labelGapOf(kind) + DATE_LABEL_HEIGHT + (isScrollable ? SLIDER_HEIGHT : 0),
    },
    yAxis: {
      scale: kind.name === 'pressure',
      splitNumber: 2,
      axisLabel: { fontSize: 12, color: colors.hint, align: 'left', margin: 30 },
      splitLine: { lineStyle: { color: colors.line } },
      ...plainAxis,
    },
    dataZoom: [
      // Lets the user scroll by dragging the chart.
      {
        type: 'inside',
        // The blood pressure chart has two overlapping grids (plot areas). Only its second grid handles drags, because
        // two drag handlers would block each other.
        xAxisIndex: kind.name === 'pressure' ? 1 : 0,
        disabled: !isScrollable,
        preventDefaultMouseMove: false,
        ...visibleRange,
      },
      {
        type: 'slider',
        // Link all x-axes, so that both grids of the blood pressure chart scroll together.
        xAxisIndex: 'all',
        show: isScrollable,
        left: 30 + HANDLE_OVERHANG,
        right: HANDLE_OVERHANG,
        bottom: 2,
        height: 6,
        borderRadius: 3,
        backgroundColor: '#EEF0F2',
        fillerColor: '#B4BAC2',
        borderColor: 'transparent',
        showDetail: false,
        showDataShadow: false,
        brushSelect: false,
        // `zoomLock` makes dragging either end of the slider scroll the chart instead of zooming it. Users expect
        // scrolling, because the slider looks like a scroll bar.
        zoomLock: true,
        handleIcon: 'path://M3 0H21A3 3 0 0 1 21 6H3A3 3 0 0 1 3 0Z',
        handleSize: 2 * HANDLE_OVERHANG,
        handleStyle: { color: '#B4BAC2', borderWidth: 0 },
        ...visibleRange,
      },
    ],
  };
}

/**
 * Returns the lines of a measurement's axis label: the date, then the time if known. Blood sugar labels use a period of
 * the day, such as "before breakfast", as the time.
 */
export function dateAndTimeOf(kind: MeasurementKind, { time, periodText }: Measurement): readonly string[] {
  const timeText = kind.name === 'sugar' ? periodText : timeOfDay(time);
  return timeText === time ? [shortDateText(time)] : [shortDateText(time), timeText];
}

/** Returns the date axis, with the label at index `selectedIndex` in bold. */
const dateAxisOf = (
  kind: MeasurementKind,
  measurements: readonly Measurement[],
  selectedIndex: number,
): ChartOption => ({
  type: 'category',
  data: measurements.map((measurement, index) => {
    const dateLabel = dateAndTimeOf(kind, measurement).join('\n');
    return index === selectedIndex
      ? { value: dateLabel, textStyle: { fontWeight: 'bold', color: colors.text } }
      : dateLabel;
  }),
  axisLabel: {
    interval: 0,
    hideOverlap: true,
    margin: labelGapOf(kind),
    fontSize: 13,
    lineHeight: DATE_LABEL_HEIGHT / 2,
    color: colors.tertiaryText,
  },
  ...plainAxis,
});

/** Returns the data of a chart series. The value at index `selectedIndex` gets the style `highlight`. */
const withHighlight = (values: readonly (number | null)[], selectedIndex: number, highlight: ChartOption) =>
  values.map((value, index) => (index === selectedIndex ? { value, ...highlight } : value));

const valuesAt = (measurements: readonly Measurement[], valueIndex: number) =>
  measurements.map(({ values }) => numberOf(values[valueIndex]) ?? null);

/**
 * Returns the part of the blood pressure chart's options that highlights one measurement. `selectedIndex` is that
 * measurement's index.
 */
export function pressureHighlightOptionOf(
  kind: MeasurementKind,
  measurements: readonly Measurement[],
  selectedIndex: number,
): ChartOption {
  const highlight = { symbolSize: 13, label: { show: true } };
  return {
    xAxis: [dateAxisOf(kind, measurements, selectedIndex), { gridIndex: 1, type: 'category', show: false }],
    series: [
      {
        id: 'column',
        data: withHighlight(
          measurements.map(() => 1),
          selectedIndex,
          { itemStyle: { color: '#F3F4F6' } },
        ),
      },
      { id: 'systolic', data: withHighlight(valuesAt(measurements, 0), selectedIndex, highlight) },
      { id: 'diastolic', data: withHighlight(valuesAt(measurements, 1), selectedIndex, highlight) },
    ],
  };
}

/**
 * Returns the series options for the systolic or diastolic points. The points have a fixed colour, because the chart
 * doesn't rate blood pressure as low, normal or high.
 */
const getPointSeries = (color: string, position: string) => ({
  type: 'scatter',
  silent: true,
  symbolSize: 11,
  itemStyle: { color, opacity: 1 },
  label: { position, distance: 3, fontSize: 18, fontWeight: 'bold', color: colors.text },
});

/**
 * Returns the blood pressure chart's options. Each measurement is drawn as two points, systolic and diastolic, joined
 * by a vertical line.
 */
export function pressureOptionOf(kind: MeasurementKind, measurements: readonly Measurement[]): ChartOption {
  const { grid, yAxis, ...commonOptions } = commonOptionsOf(kind, measurements);
  const { xAxis, series } = pressureHighlightOptionOf(kind, measurements, newestIndexOf(measurements));
  const [columnSeries, systolicSeries, diastolicSeries] = series as ChartOption[];
  const systolicValues = valuesAt(measurements, 0);
  const diastolicValues = valuesAt(measurements, 1);
  const stemOptions = { type: 'bar', stack: 'stem', barWidth: 2, silent: true, z: 1 };
  return {
    ...commonOptions,
    // The second grid (plot area) holds a tappable column for each measurement. This grid is taller than the first
    // grid, so that the columns also cover the date labels.
    grid: [grid, { ...grid, top: 0, bottom: grid.bottom - labelGapOf(kind) - DATE_LABEL_HEIGHT }],
    xAxis,
    yAxis: [yAxis, { gridIndex: 1, show: false, max: 1 }],
    series: [
      {
        type: 'bar',
        xAxisIndex: 1,
        yAxisIndex: 1,
        barWidth: '90%',
        z: 0,
        emphasis: { disabled: true },
        itemStyle: { borderRadius: 6, color: 'transparent' },
        ...columnSeries,
      },
      { ...getPointSeries(colors.secondaryText, 'top'), ...systolicSeries },
      { ...getPointSeries(colors.arrow, 'bottom'), symbol: 'diamond', ...diastolicSeries },
      { ...stemOptions, data: diastolicValues, itemStyle: { color: 'transparent' } },
      {
        ...stemOptions,
        data: systolicValues.map((value, index) => {
          const diastolicValue = diastolicValues[index] ?? null;
          return value === null || diastolicValue === null ? null : value - diastolicValue;
        }),
        itemStyle: { color: '#D6DBE0' },
      },
    ],
  };
}

/**
 * Returns the options for a bar chart with one bar per measurement. Each bar shows its value, and its colour indicates
 * whether the value is low, normal or high.
 */
export function barOptionOf(kind: MeasurementKind, measurements: readonly Measurement[]): ChartOption {
  const { grid, yAxis, ...commonOptions } = commonOptionsOf(kind, measurements);
  return {
    ...commonOptions,
    grid: [grid],
    xAxis: [dateAxisOf(kind, measurements, newestIndexOf(measurements))],
    yAxis: [yAxis],
    series: [
      {
        type: 'bar',
        barWidth: 12,
        silent: true,
        itemStyle: { borderRadius: [6, 6, 0, 0] },
        label: { show: true, position: 'top', fontSize: 15, color: colors.text },
        labelLayout: { hideOverlap: true },
        data: measurements.map(measurement => {
          const value = measurement.values[0] ?? '';
          const rating = measurementRatingOf(kind, measurement);
          // If the value isn't a number (for example, a meter reading of "HI"), show the value as a label with no bar.
          if (!rating) return value && { value: 0, label: { formatter: value } };
          return { value, itemStyle: { color: ratingStyles[rating].barColor } };
        }),
      },
    ],
  };
}
