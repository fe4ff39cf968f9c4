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
import type { ChartCommand, ChartMessage, ChartOption, PageFunction } from '../messages';
import { callbackFactories } from './functions';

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
 * object: `pageFunction` names a factory in `callbackFactories`, and `argument` is the factory's argument. The parser
 * calls the factory to recreate the callback.
 */
const parseCommand = (text: string): ChartCommand =>
  JSON.parse(text, (_, value: Partial<PageFunction> | null) => {
    const create = value?.pageFunction && callbackFactories[value.pageFunction];
    return create ? create(value.argument as never) : value;
  });

function postMessage(types: ChartMessage['types'], payload: string) {
  const text = JSON.stringify({ types, payload } satisfies ChartMessage);
  if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(text);
  else parent.postMessage(text, '*');
}

const container = document.getElementById('main');
const chart = init(container);

/** Makes tooltips render on the canvas instead of as HTML, so that external text such as a name can't inject markup. */
const withCanvasTooltips = ({ tooltip, ...option }: ChartOption) =>
  tooltip ? { ...option, tooltip: { ...Object(tooltip), renderMode: 'richText' } } : option;

let shownSubjectNumber = 0;

const execute = ({
  subjectNumber = shownSubjectNumber,
  option,
  notMerge,
  lazyUpdate,
  clear,
  getImage,
}: ChartCommand) => {
  if (clear || subjectNumber !== shownSubjectNumber) chart.clear();
  shownSubjectNumber = subjectNumber;
  if (option && Object.keys(option).length) {
    chart.setOption(withCanvasTooltips(option), notMerge, lazyUpdate);
    postMessage('DRAWN', String(subjectNumber));
  }
  if (getImage) postMessage('GET_IMAGE', chart.getDataURL());
};

// Report each click to the screen. Omit the browser's `event` object, which references the whole DOM tree and which the
// screen doesn't need.
chart.on('click', ({ event, ...point }) => postMessage('ON_PRESS', JSON.stringify(point)));
addEventListener('message', ({ data }) => execute(parseCommand(data)));
// Resize the chart whenever its container changes size. Listening for the window's resize event is not enough: in an
// iframe, the container may get its size after this script has run, and the window then fires no event.
if (container)
  new ResizeObserver(() => {
    if (chart.getWidth() !== container.clientWidth || chart.getHeight() !== container.clientHeight)
      chart.resize();
  }).observe(container);
execute(parseCommand(document.getElementById('start')?.textContent ?? '{}'));
