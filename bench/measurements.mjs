// Measures how long the app takes to show charts for a year of daily measurements. The baseline is the time to draw the
// same charts on an empty page. Also checks whether a long list keeps up with fast scrolling.
import { limited, median } from './figures.mjs';

/**
 * Runs in each chart's iframe and tells the parent page when the chart has been painted. The message contains the JSON
 * from which the chart was drawn.
 */
function tellDrawn() {
  if (window === parent) return;
  const look = order => {
    const canvas = document.querySelector('canvas');
    const { data = [] } = canvas?.getContext('2d').getImageData(70, canvas.height - 60, 200, 40) ?? {};
    if (data.some(part => part > 0)) parent.postMessage({ drawn: order }, '*');
    else requestAnimationFrame(() => look(order));
  };
  addEventListener('message', ({ data }) => {
    if (data.includes('series')) requestAnimationFrame(() => look(data));
  });
  addEventListener('load', () => {
    const start = document.getElementById('start').textContent;
    if (start.includes('series')) look(start);
  });
}

/**
 * Runs in the browser. Draws a member's two charts in the app, and then on an empty page. Returns both durations in
 * milliseconds.
 */
async function drawYear() {
  const timed = async begin => {
    const start = performance.now();
    const orders = new Map();
    const drawn = new Promise(done => {
      const hear = ({ data, source }) => {
        if (!Object.hasOwn(Object(data), 'drawn')) return;
        orders.set(source, data.drawn);
        if (orders.size < 2) return;
        removeEventListener('message', hear);
        done();
      };
      addEventListener('message', hear);
    });
    begin();
    await drawn;
    return { time: performance.now() - start, orders };
  };
  const choose = index => () => document.querySelectorAll('[role="tab"]')[index].click();
  await timed(choose(2));
  const overview = await timed(choose(0));

  const place = document.createElement('div');
  place.style.cssText = 'position:fixed;inset:0;background:#fff';
  const pages = [...document.querySelectorAll('iframe[title*="近期"]')].map(chart => ({
    size: `width:${chart.clientWidth}px;height:${chart.clientHeight}px;border:0`,
    page: chart.srcdoc.replace(
      /(id="start">)[^<]*/,
      (_, start) => start + overview.orders.get(chart.contentWindow),
    ),
  }));
  const alone = await timed(() => {
    for (const { size, page } of pages) {
      const frame = document.createElement('iframe');
      frame.style.cssText = size;
      frame.sandbox.add('allow-scripts');
      frame.srcdoc = page;
      place.append(frame);
    }
    document.body.append(place);
  });
  place.remove();
  return [overview.time, alone.time];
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
  await page.addInitScript(tellDrawn);
  await page.goto(`${url}?moduleName=HealthRecord&app=VOMAR`);
  await page.getByTitle(/近期血糖/).waitFor();
  await page.waitForTimeout(1000);
  const rounds = [];
  for (let round = 0; round < (brief ? 1 : 15); round++) rounds.push(await page.evaluate(drawYear));
  const [overview, alone] = [0, 1].map(which => median(rounds.map(round => round[which])));

  const asked = [];
  page.on('request', request => {
    const { startDate, currentPage } = request.postDataJSON() ?? {};
    if (startDate === '') asked.push(currentPage);
  });
  await page.getByLabel('血压记录详情').click();
  await page.getByText('最近一年').click();
  const first = page.waitForResponse(response => response.request().postDataJSON()?.startDate === '');
  await page.getByRole('radio', { name: '全部' }).click();
  await first;
  await page.waitForTimeout(500);
  const { empty, frames } = await page.evaluate(scrollDown);
  await page.close();
  const inOrder = asked.every((number, index) => number === index + 1);
  return {
    title: 'A year of daily blood pressures and sugars, and a list of three',
    rows: [
      { name: 'from the choice of a member to the charts', value: `${overview.toFixed(0)} ms` },
      { name: 'the same charts on an empty page', value: `${alone.toFixed(0)} ms` },
      limited('ratio', overview / alone, 1.3),
      { name: 'pages of the list, each asked for once', value: `${asked.length}, ${inOrder ? 'yes' : 'no'}` },
      { name: 'frames of a fling without a row', value: `${empty} of ${frames}` },
    ],
  };
}
