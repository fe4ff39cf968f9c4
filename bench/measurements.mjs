// Measures how long the app takes to show charts for a year of daily measurements. The baseline is the time to draw the
// same charts on an empty page. Also checks whether a long list keeps up with fast scrolling.
import { median, rowWithLimit } from './figures.mjs';

/**
 * Runs in each chart's iframe and tells the parent page when the chart has been painted. The message contains the JSON
 * from which the chart was drawn.
 */
function reportPaintedCharts() {
  if (window === parent) return;
  const reportWhenPainted = chartJson => {
    const canvas = document.querySelector('canvas');
    const { data = [] } = canvas?.getContext('2d').getImageData(70, canvas.height - 60, 200, 40) ?? {};
    if (data.some(value => value > 0)) parent.postMessage({ drawn: chartJson }, '*');
    else requestAnimationFrame(() => reportWhenPainted(chartJson));
  };
  addEventListener('message', ({ data }) => {
    if (data.includes('series')) requestAnimationFrame(() => reportWhenPainted(data));
  });
  addEventListener('load', () => {
    const initialJson = document.getElementById('start').textContent;
    if (initialJson.includes('series')) reportWhenPainted(initialJson);
  });
}

/**
 * Runs in the browser. Draws a member's charts in the app, and then on an empty page. Returns both durations in
 * milliseconds.
 */
async function drawYear() {
  const chartCount = document.querySelectorAll('iframe[title*="近期"]').length;
  const measureUntilPainted = async action => {
    const start = performance.now();
    const chartJsonByFrame = new Map();
    const drawn = new Promise(done => {
      const listener = ({ data, source }) => {
        if (!Object.hasOwn(Object(data), 'drawn')) return;
        chartJsonByFrame.set(source, data.drawn);
        if (chartJsonByFrame.size < chartCount) return;
        removeEventListener('message', listener);
        done();
      };
      addEventListener('message', listener);
    });
    action();
    await drawn;
    return { time: performance.now() - start, chartJsonByFrame };
  };
  const selectMember = index => () => document.querySelectorAll('[role="tab"]')[index].click();
  await measureUntilPainted(selectMember(2));
  const overview = await measureUntilPainted(selectMember(0));

  const container = document.createElement('div');
  container.style.cssText = 'position:fixed;inset:0;background:#fff';
  const pages = [...document.querySelectorAll('iframe[title*="近期"]')].map(chart => ({
    size: `width:${chart.clientWidth}px;height:${chart.clientHeight}px;border:0`,
    page: chart.srcdoc.replace(
      /(id="start">)[^<]*/,
      (_, start) => start + overview.chartJsonByFrame.get(chart.contentWindow),
    ),
  }));
  const onEmptyPage = await measureUntilPainted(() => {
    for (const { size, page } of pages) {
      const frame = document.createElement('iframe');
      frame.style.cssText = size;
      frame.sandbox.add('allow-scripts');
      frame.srcdoc = page;
      container.append(frame);
    }
    document.body.append(container);
  });
  container.remove();
  return [overview.time, onEmptyPage.time];
}

/** Runs in the browser. Flings the list to its end and counts the frames in which the middle of the screen is blank. */
async function scrollDown() {
  const list = [...document.querySelectorAll('div')].findLast(
    ({ scrollHeight, clientHeight, textContent }) =>
      scrollHeight > clientHeight + 200 && textContent.includes('mmHg'),
  );
  const isEmpty = () =>
    [300, 340, 380, 420, 460].every(y => !document.elementFromPoint(187, y)?.closest('[role="button"]'));
  let [empty, frames] = [0, 0];
  while (!list.textContent.includes('没有更多数据了')) {
    list.scrollTop += 50; // 3000 pixels per second at 60 frames per second
    await new Promise(requestAnimationFrame);
    frames++;
    if (isEmpty()) empty++;
  }
  return { empty, frames };
}

export async function bench(browser, { url, brief }) {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  await page.addInitScript(reportPaintedCharts);
  await page.goto(`${url}?moduleName=HealthRecord&app=VOMAR`);
  await page.getByTitle(/近期血糖/).waitFor();
  await page.waitForTimeout(1000);
  const rounds = [];
  for (let round = 0; round < (brief ? 1 : 15); round++) rounds.push(await page.evaluate(drawYear));
  const [overviewTime, emptyPageTime] = [0, 1].map(index => median(rounds.map(round => round[index])));

  const requestedPages = [];
  page.on('request', request => {
    const { startDate, currentPage } = request.postDataJSON() ?? {};
    if (startDate === '') requestedPages.push(currentPage);
  });
  await page.getByLabel('血压记录详情').click();
  await page.getByText('最近一年').click();
  const firstResponse = page.waitForResponse(response => response.request().postDataJSON()?.startDate === '');
  await page.getByRole('radio', { name: '全部' }).click();
  await firstResponse;
  await page.waitForTimeout(500);
  const { empty, frames } = await page.evaluate(scrollDown);
  await page.close();
  const isInOrder = requestedPages.every((number, index) => number === index + 1);
  return {
    title: 'A year of daily blood pressures and sugars, and a list of three',
    rows: [
      { name: 'from the choice of a member to the charts', value: `${overviewTime.toFixed(0)} ms` },
      { name: 'the same charts on an empty page', value: `${emptyPageTime.toFixed(0)} ms` },
      rowWithLimit('ratio', overviewTime / emptyPageTime, 1.3),
      {
        name: 'pages of the list, each asked for once',
        value: `${requestedPages.length}, ${isInOrder ? 'yes' : 'no'}`,
      },
      { name: 'frames of a fling without a row', value: `${empty} of ${frames}` },
    ],
  };
}
