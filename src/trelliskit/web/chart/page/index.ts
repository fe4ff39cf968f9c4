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
    /** Defined only in a phone's web view, not in a browser. */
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

/**
 * Parses a JSON command from the React Native screen. JSON can't carry functions, so each callback arrives as an
 * object: `pageFunction` names a factory in `functions`, and `given` is the factory's argument. The parser calls the
 * factory to recreate the callback.
 */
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

/** Makes tooltips render on the canvas instead of as HTML, so that external text such as a name can't inject markup. */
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

// Report each click to the screen. Omit the browser's `event` object, which references the whole DOM tree and which the
// screen doesn't need.
chart.on('click', ({ event, ...point }) => tell('ON_PRESS', JSON.stringify(point)));
addEventListener('message', ({ data }) => obey(read(data)));
// Resize the chart whenever its container changes size. Listening for the window's resize event is not enough: in an
// iframe, the container may get its size after this script has run, and the window then fires no event.
if (main)
  new ResizeObserver(() => {
    if (chart.getWidth() !== main.clientWidth || chart.getHeight() !== main.clientHeight) chart.resize();
  }).observe(main);
obey(read(document.getElementById('start')?.textContent ?? '{}'));
