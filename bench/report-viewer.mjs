// Measures how long the next report in a long list takes to appear, and compares that time with the duration of the
// report's request. Also measures the growth in memory use while the user reads all the reports.

import { median, rowWithLimit } from './figures.mjs';

const ROUND_TRIP_MS = 300; // simulated round trip from a phone to the platform, in milliseconds

/** Runs in the browser. Goes to the next or previous report and waits until the report or an error message is shown. */
async function goToReport(label) {
  const loaded = new Promise(done => {
    const finish = () => {
      document.removeEventListener('load', onLoad, true);
      errorObserver.disconnect();
      done();
    };
    // Reports are shown in an iframe, which loads a blank page between two reports. The blank page has no `srcdoc`, so
    // this listener ignores its load event.
    const onLoad = ({ target }) => target.srcdoc && finish();
    const errorObserver = new MutationObserver(changes => {
      const newNodes = changes.flatMap(({ addedNodes }) => [...addedNodes]);
      if (newNodes.some(({ textContent }) => /重新加载|暂无电子版/.test(textContent))) finish();
    });
    document.addEventListener('load', onLoad, true);
    errorObserver.observe(document, { childList: true, subtree: true });
  });
  performance.clearResourceTimings();
  const start = performance.now();
  document.querySelector(`[aria-label="${label}"]`).click();
  await loaded;
  await new Promise(done => requestAnimationFrame(() => setTimeout(done)));
  const shown = performance.now() - start;
  const [request] = performance.getEntriesByType('resource').filter(({ name }) => name.includes('/case/'));
  return { shown, request: request?.duration };
}

export async function bench(browser, { url, brief }) {
  const lastReport = brief ? 12 : 45;
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  await page.route('**/platform/**', async route => {
    await new Promise(done => setTimeout(done, ROUND_TRIP_MS));
    await route.continue();
  });
  await page.goto(`${url}?moduleName=Scan_reports&app=VOMAR&hospitalNo=100000001`);
  await page.getByTitle('报告').waitFor();
  const devtools = await page.context().newCDPSession(page);
  const measureHeap = async () => {
    await devtools.send('HeapProfiler.collectGarbage');
    return (await devtools.send('Runtime.getHeapUsage')).usedSize;
  };

  const measurements = [];
  let heapAfterTen = 0;
  for (let report = 2; report <= lastReport; report++) {
    measurements.push(await page.evaluate(goToReport, '下一份报告'));
    if (report === 10) heapAfterTen = await measureHeap();
  }
  for (let report = lastReport - 1; report >= 1; report--) await page.evaluate(goToReport, '上一份报告');
  const heapAtEnd = await measureHeap();
  await page.close();

  // Count only the reports that needed exactly one request. This excludes uploaded documents, which need no request. It
  // also excludes indexes 19 and 39, where a second request loads more of the report list.
  const withOneRequest = measurements.filter(({ request }, index) => request && index !== 19 && index !== 39);
  const displayTime = median(withOneRequest.map(measurement => measurement.shown));
  const request = median(withOneRequest.map(measurement => measurement.request));
  const megabytes = bytes => `${(bytes / 2 ** 20).toFixed(1)} MB`;
  return {
    title: `Reading a list of ${lastReport} reports`,
    rows: [
      { name: 'from the turn to the next report', value: `${displayTime.toFixed(0)} ms` },
      { name: 'its request', value: `${request.toFixed(0)} ms` },
      rowWithLimit('ratio', displayTime / request, 1.3),
      { name: 'memory after the first ten', value: megabytes(heapAfterTen) },
      { name: 'after all of them and back', value: megabytes(heapAtEnd) },
      rowWithLimit('ratio', heapAtEnd / heapAfterTen, 1.2),
    ],
  };
}
