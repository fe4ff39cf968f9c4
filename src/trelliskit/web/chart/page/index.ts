import { BarChart, LineChart, ScatterChart } from 'echarts/charts';
import {
  DataZoomComponent,
  GridComponent,
  LegendComponent,
  MarkAreaComponent,
  MarkLineComponent,
  MarkPointComponent,
  TitleComponent,
  TooltipComponent,
} from 'echarts/components';
import { init, use } from 'echarts/core';
import { LabelLayout } from 'echarts/features';
import { CanvasRenderer } from 'echarts/renderers';
import type { ChartMessage, ChartOption, ChartOrder, PageFunction } from '../messages';
import { functions } from './functions';

declare global {
  interface Window {
    /** Only there in a phone's web view. */
    ReactNativeWebView?: { postMessage(text: string): void };
  }
}

use([
  BarChart,
  LineChart,
  ScatterChart,
  DataZoomComponent,
  GridComponent,
  LegendComponent,
  MarkAreaComponent,
  MarkLineComponent,
  MarkPointComponent,
  TitleComponent,
  TooltipComponent,
  LabelLayout,
  CanvasRenderer,
]);

/** Reads JSON and puts our functions where it names them. */
const read = (text: string): ChartOrder =>
  JSON.parse(text, (_, value: Partial<PageFunction> | null) => {
    const make = value?.pageFunction && functions[value.pageFunction];
    return make ? make(value.given as never) : value;
  });

function tell(types: ChartMessage['types'], payload: string) {
  const text = JSON.stringify({ types, payload } satisfies ChartMessage);
  if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(text);
  else parent.postMessage(text, '*');
}

const main = document.getElementById('main');
const chart = init(main);

/** Hints are drawn as text, as everything else: a name from outside can't bring markup along. */
const plainHints = ({ tooltip, ...option }: ChartOption) =>
  tooltip ? { ...option, tooltip: { ...Object(tooltip), renderMode: 'richText' } } : option;

let shown = 0;

const obey = ({ turn = shown, option, notMerge, lazyUpdate, clear, picture }: ChartOrder) => {
  if (clear || turn !== shown) chart.clear();
  shown = turn;
  if (option && Object.keys(option).length) {
    chart.setOption(plainHints(option), notMerge, lazyUpdate);
    tell('DRAWN', String(turn));
  }
  if (picture) tell('GET_IMAGE', chart.getDataURL());
};

// The browser's own event is the page's whole tree, and of no use outside.
chart.on('click', ({ event, ...point }) => tell('ON_PRESS', JSON.stringify(point)));
addEventListener('message', ({ data }) => obey(read(data)));
// A frame may run this script before the chart's place has a size, and then tells of none.
if (main)
  new ResizeObserver(() => {
    if (chart.getWidth() !== main.clientWidth || chart.getHeight() !== main.clientHeight) chart.resize();
  }).observe(main);
obey(read(document.getElementById('start')?.textContent ?? '{}'));
