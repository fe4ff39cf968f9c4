import { numberOf } from '../../trelliskit/rules/json';
import { colors } from '../../trelliskit/views/theme';
import type { ChartOption } from '../../trelliskit/web/chart';
import { judge, type Kind } from '../kinds';
import type { Measurement } from '../measurement';
import { clockOf, shortDate } from '../times';

export const judgementColors = { low: '#75B4FF', normal: '#74C8B5', high: '#6E81FA' } as const;
/** Of the points, and of figures, which have to be read. */
export const systolicColors = { point: '#6E81FA', text: '#4354D1' } as const;
export const diastolicColors = { point: '#4DD7D9', text: '#0B7377' } as const;

/** Where the newest measurement stands; platforms may send it first or last. */
export const newestOf = (list: readonly Measurement[]) =>
  list.reduce((newest, { time }, index) => (time >= (list[newest]?.time ?? '') ? index : newest), 0);

/** How much of the chart is in sight, in percent, up to eight records; beyond that it's four of them. */
const inSight: Record<Kind['name'], (count: number) => number> = {
  pressure: count => (count < 4 ? 100 : 94 - (count / 8) * 50),
  sugar: count => (count < 4 ? 100 : 94 - (count / 4) * 30),
  temperature: () => 100,
};

/** The part of the chart in sight, which holds the newest measurement. */
export function windowOf(kind: Kind, list: readonly Measurement[]) {
  const last = list.length - 1;
  const width = list.length > 8 ? (3 / last) * 100 : inSight[kind.name](list.length);
  const end = last ? Math.max(width, (newestOf(list) / last) * 100) : 100;
  return { start: end - width, end };
}

/** Room below the values, where diastolic figures stand. */
const below = (kind: Kind) => (kind.name === 'pressure' ? 26 : 8);
const DAYS = 34;
const SLIDER = 18;

const plainAxis = { axisTick: { show: false }, axisLine: { show: false } };

/** What all charts have in common: the days below, the values at the left and the part in sight. */
function frame(kind: Kind, list: readonly Measurement[]): { [name: string]: ChartOption[string] } {
  const window = windowOf(kind, list);
  const moves = window.end - window.start < 100;
  return {
    animation: false,
    grid: [{ left: 30, right: 0, top: 28, bottom: below(kind) + DAYS + (moves ? SLIDER : 0) }],
    yAxis: [
      {
        scale: kind.name === 'pressure',
        splitNumber: 3,
        axisLabel: { fontSize: 12, color: colors.hint, align: 'left', margin: 30 },
        splitLine: { lineStyle: { color: colors.line } },
        ...plainAxis,
      },
    ],
    dataZoom: [
      { type: 'inside', xAxisIndex: 'all', disabled: !moves, preventDefaultMouseMove: false, ...window },
      {
        type: 'slider',
        xAxisIndex: 'all',
        show: moves,
        ...{ left: 33, right: 3, bottom: 2, height: 6, borderRadius: 3 },
        ...{ backgroundColor: '#EEF0F2', fillerColor: '#B4BAC2', borderColor: 'transparent' },
        ...{ showDetail: false, showDataShadow: false, brushSelect: false },
        // They are the round ends of the part in sight, and move all of it.
        ...{ zoomLock: true, handleIcon: 'circle', handleSize: 6 },
        handleStyle: { color: '#B4BAC2', borderWidth: 0 },
        ...window,
      },
    ],
  };
}

/** The days below a chart, the marked one in bold. */
const days = (kind: Kind, list: readonly Measurement[], marked: number): ChartOption => ({
  type: 'category',
  data: list.map(({ time, moment }, index) => ({
    value: `${shortDate(time)}\n${kind.name === 'sugar' ? moment : clockOf(time)}`,
    textStyle: index === marked ? { fontWeight: 'bold', color: colors.text } : {},
  })),
  axisLabel: {
    ...{ interval: 0, hideOverlap: true, margin: below(kind) },
    ...{ fontSize: 13, lineHeight: DAYS / 2, color: colors.third },
  },
  ...plainAxis,
});

const pixels = (text = '') => numberOf(text) ?? null;

/** What changes in the chart of blood pressure when another measurement is marked. */
export function pressureMarked(kind: Kind, list: readonly Measurement[], marked: number): ChartOption {
  const points = (value: number, { point, text }: typeof systolicColors | typeof diastolicColors) =>
    list.map(({ values }, index) => ({
      value: pixels(values[value]),
      itemStyle: { color: point, opacity: 1 },
      symbolSize: index === marked ? 13 : 11,
      label: { show: index === marked, fontSize: 18, fontWeight: 'bold', color: text },
    }));
  return {
    xAxis: [days(kind, list, marked), { gridIndex: 1, type: 'category', show: false }],
    series: [
      {
        id: 'column',
        type: 'bar',
        ...{ xAxisIndex: 1, yAxisIndex: 1, barWidth: '90%', z: 0 },
        data: list.map((_, index) => ({
          value: 1,
          itemStyle: { borderRadius: 6, color: index === marked ? '#F3F4F6' : 'transparent' },
        })),
        emphasis: { disabled: true },
      },
      {
        id: 'systolic',
        type: 'scatter',
        silent: true,
        data: points(0, systolicColors),
        label: { position: 'top', distance: 3 },
      },
      {
        id: 'diastolic',
        type: 'scatter',
        silent: true,
        symbol: 'diamond',
        data: points(1, diastolicColors),
        label: { position: 'bottom', distance: 3 },
      },
    ],
  };
}

/** Each measurement is a column: systolic above, diastolic below, and a line between them. */
export function pressureOption(kind: Kind, list: readonly Measurement[]): ChartOption {
  const { grid, yAxis, ...common } = frame(kind, list);
  const [plot] = grid as { bottom: number }[];
  const { xAxis, series } = pressureMarked(kind, list, newestOf(list));
  const stem = { type: 'bar', stack: 'stem', barWidth: 2, silent: true, z: 1 };
  const from = list.map(({ values }) => pixels(values[1]));
  return {
    ...common,
    // A second frame around the first: its columns reach from the values down to the days, and hear taps.
    grid: [plot, { left: 30, right: 0, top: 0, bottom: (plot?.bottom ?? 0) - below(kind) - DAYS }],
    xAxis,
    yAxis: [...(yAxis as ChartOption[]), { gridIndex: 1, show: false, max: 1 }],
    series: [
      ...(series as ChartOption[]),
      { ...stem, id: 'below', data: from, itemStyle: { color: 'transparent' } },
      {
        ...stem,
        id: 'stem',
        data: list.map(({ values }, index) => {
          const [low, high] = [from[index], pixels(values[0])];
          return low === null || low === undefined || high === null ? null : high - low;
        }),
        itemStyle: { color: '#D6DBE0' },
      },
    ],
  };
}

const arrows = { low: '↓', normal: '', high: '↑' } as const;

/** A bar for each measurement, with its value above, in the colour of its judgement. */
export const barOption = (kind: Kind, list: readonly Measurement[]): ChartOption => ({
  ...frame(kind, list),
  xAxis: [days(kind, list, newestOf(list))],
  series: [
    {
      type: 'bar',
      barWidth: 12,
      silent: true,
      label: { show: true, position: 'top', fontSize: 15, color: colors.text },
      labelLayout: { hideOverlap: true },
      data: list.map(measurement => {
        const value = pixels(measurement.values[0]);
        const judgement = judge(kind, measurement);
        return {
          value,
          itemStyle: { borderRadius: [6, 6, 0, 0], color: judgementColors[judgement] },
          label: {
            formatter: `${measurement.values[0]}${arrows[judgement]}`,
            fontWeight: judgement === 'normal' ? 'normal' : 'bold',
          },
        };
      }),
    },
  ],
});
