import { normalizeTime } from '../../trelliskit/rules/dates';
import { numberOf } from '../../trelliskit/rules/json';
import { colors } from '../../trelliskit/views/theme';
import type { ChartOption } from '../../trelliskit/web/chart';
import { judge, type Kind } from '../kinds';
import type { Measurement } from '../measurement';
import { clockOf, shortDate } from '../times';

/**
 * The word, arrow and colours for each rating of a measurement (low, normal or high). `color` fills the chart's bar.
 * `text` is a darker shade, used where the measured value is shown as text.
 */
export const judgements = {
  low: { word: '偏低', mark: '↓', color: '#75B4FF', text: '#1667B7' },
  normal: { word: '正常', mark: '', color: '#74C8B5', text: '#0B7377' },
  high: { word: '偏高', mark: '↑', color: '#6E81FA', text: '#4354D1' },
} as const;

/** Returns the index of the newest measurement. The platform may send the list oldest first or newest first. */
export const newestOf = (list: readonly Measurement[]) =>
  list.reduce(
    (newest, { time }, index) =>
      normalizeTime(time) >= normalizeTime(list[newest]?.time ?? '') ? index : newest,
    0,
  );

/**
 * Each function returns the percentage of a chart that is visible without scrolling. `count` is the number of
 * measurements, and must be eight or fewer.
 */
const inSight: Record<Kind['name'], (count: number) => number> = {
  pressure: count => (count < 4 ? 100 : 94 - (count / 8) * 50),
  sugar: count => (count < 4 ? 100 : 94 - (count / 4) * 30),
  temperature: count => (count < 4 ? 100 : 300 / (count - 1)),
};

/** Returns the chart's initial visible range, in percent. The range includes the newest measurement. */
export function windowOf(kind: Kind, list: readonly Measurement[]) {
  const last = list.length - 1;
  const width = list.length > 8 ? (3 / last) * 100 : inSight[kind.name](list.length);
  const end = last ? Math.max(width, (newestOf(list) / last) * 100) : 100;
  return { start: end - width, end };
}

/**
 * Returns the gap between the plot area and the date labels, in pixels. The blood pressure chart needs a larger gap,
 * because it shows the diastolic value below its point.
 */
const below = (kind: Kind) => (kind.name === 'pressure' ? 26 : 8);
const DAYS = 34;
const SLIDER = 18;
/** How far the zoom slider's handles extend beyond the ends of its track, in pixels. */
const END = 12;

const plainAxis = { axisTick: { show: false }, axisLine: { show: false } };

/** Returns the options shared by all charts: the grid, the value axis and the visible range. */
function frame(kind: Kind, list: readonly Measurement[]) {
  const window = windowOf(kind, list);
  const moves = window.end - window.start < 100;
  return {
    animation: false,
    grid: { left: 30, right: 0, top: 28, bottom: below(kind) + DAYS + (moves ? SLIDER : 0) },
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
        disabled: !moves,
        preventDefaultMouseMove: false,
        ...window,
      },
      {
        type: 'slider',
        // Link all x-axes, so that both grids of the blood pressure chart scroll together.
        xAxisIndex: 'all',
        show: moves,
        left: 30 + END,
        right: END,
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
        handleSize: 2 * END,
        handleStyle: { color: '#B4BAC2', borderWidth: 0 },
        ...window,
      },
    ],
  };
}

/**
 * Returns the lines of a measurement's axis label: the date, then the time if known. Blood sugar labels use a period of
 * the day, such as "before breakfast", as the time.
 */
export function whenOf(kind: Kind, { time, moment }: Measurement): readonly string[] {
  const part = kind.name === 'sugar' ? moment : clockOf(time);
  return part === time ? [shortDate(time)] : [shortDate(time), part];
}

/** Returns the date axis, with the label at index `marked` in bold. */
const days = (kind: Kind, list: readonly Measurement[], marked: number): ChartOption => ({
  type: 'category',
  data: list.map((measurement, index) => {
    const value = whenOf(kind, measurement).join('\n');
    return index === marked ? { value, textStyle: { fontWeight: 'bold', color: colors.text } } : value;
  }),
  axisLabel: {
    interval: 0,
    hideOverlap: true,
    margin: below(kind),
    fontSize: 13,
    lineHeight: DAYS / 2,
    color: colors.tertiaryText,
  },
  ...plainAxis,
});

/** Returns the data of a chart series. The value at index `marked` gets the style `look`. */
const withMark = (values: readonly (number | null)[], marked: number, look: ChartOption) =>
  values.map((value, index) => (index === marked ? { value, ...look } : value));

const numbersOf = (list: readonly Measurement[], value: number) =>
  list.map(({ values }) => numberOf(values[value]) ?? null);

/**
 * Returns the part of the blood pressure chart's options that highlights one measurement. `marked` is that
 * measurement's index.
 */
export function pressureMarked(kind: Kind, list: readonly Measurement[], marked: number): ChartOption {
  const large = { symbolSize: 13, label: { show: true } };
  return {
    xAxis: [days(kind, list, marked), { gridIndex: 1, type: 'category', show: false }],
    series: [
      {
        id: 'column',
        data: withMark(
          list.map(() => 1),
          marked,
          { itemStyle: { color: '#F3F4F6' } },
        ),
      },
      { id: 'systolic', data: withMark(numbersOf(list, 0), marked, large) },
      { id: 'diastolic', data: withMark(numbersOf(list, 1), marked, large) },
    ],
  };
}

/**
 * Returns the series options for the systolic or diastolic points. The points have a fixed colour, because the chart
 * doesn't rate blood pressure as low, normal or high.
 */
const points = (color: string, position: string) => ({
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
export function pressureOption(kind: Kind, list: readonly Measurement[]): ChartOption {
  const { grid, yAxis, ...common } = frame(kind, list);
  const { xAxis, series } = pressureMarked(kind, list, newestOf(list));
  const [column, systolic, diastolic] = series as ChartOption[];
  const high = numbersOf(list, 0);
  const low = numbersOf(list, 1);
  const stem = { type: 'bar', stack: 'stem', barWidth: 2, silent: true, z: 1 };
  return {
    ...common,
    // The second grid (plot area) holds a tappable column for each measurement. This grid is taller than the first
    // grid, so that the columns also cover the date labels.
    grid: [grid, { ...grid, top: 0, bottom: grid.bottom - below(kind) - DAYS }],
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
        ...column,
      },
      { ...points(colors.secondaryText, 'top'), ...systolic },
      { ...points(colors.arrow, 'bottom'), symbol: 'diamond', ...diastolic },
      { ...stem, data: low, itemStyle: { color: 'transparent' } },
      {
        ...stem,
        data: high.map((value, index) => {
          const from = low[index] ?? null;
          return value === null || from === null ? null : value - from;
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
export function barOption(kind: Kind, list: readonly Measurement[]): ChartOption {
  const { grid, yAxis, ...common } = frame(kind, list);
  return {
    ...common,
    grid: [grid],
    xAxis: [days(kind, list, newestOf(list))],
    yAxis: [yAxis],
    series: [
      {
        type: 'bar',
        barWidth: 12,
        silent: true,
        itemStyle: { borderRadius: [6, 6, 0, 0], color: judgements.normal.color },
        label: { show: true, position: 'top', fontSize: 15, color: colors.text },
        labelLayout: { hideOverlap: true },
        data: list.map(measurement => {
          const value = measurement.values[0] ?? '';
          const judgement = judge(kind, measurement);
          if (judgement === 'normal') return value;
          // If the value isn't a number (for example, a meter reading of "HI"), show the value as a label with no bar.
          if (numberOf(value) === undefined) return value && { value: 0, label: { formatter: value } };
          // A blood sugar without a period of the day can't be rated, so its bar is grey.
          if (!judgement) return { value, itemStyle: { color: colors.arrow } };
          const { color, mark } = judgements[judgement];
          return { value, itemStyle: { color }, label: { formatter: value + mark, fontWeight: 'bold' } };
        }),
      },
    ],
  };
}
