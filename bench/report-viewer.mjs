// Measures how long the next report in a long list takes to appear, and compares that time with the duration of the
// report's request. Also measures the growth in memory use while the user reads all the reports.

import { limited, median } from './figures.mjs';

const network = 300; // simulated round trip from a phone to the platform, in milliseconds

/** Runs in the browser. Goes to the next or previous report and waits until the report or an error message is shown. */
async function turn(label) {
  const loaded = new Promise(done => {
    const end = () => {
      document.removeEventListener('load', hear, true);
      refusals.disconnect();
      done();
    };
    // Reports are shown in an iframe, which loads a blank page between two reports. The blank page has no `srcdoc`, so
    // this listener ignores its load event.
    const hear = ({ target }) => target.srcdoc && end();
    const refusals = new MutationObserver(changes => {
      const came = changes.flatMap(({ addedNodes }) => [...addedNodes]);
      if (came.some(({ textContent }) => /重新加载|暂无电子版/.test(textContent))) end();
    });
    document.addEventListener('load', hear, true);
    refusals.observe(document, { childList: true, subtree: true });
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
  const last = brief ? 12 : 45;
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  await page.route('**/platform/**', async route => {
    await new Promise(done => setTimeout(done, network));
    await route.continue();
  });
  await page.goto(`${url}?moduleName=Scan_reports&app=VOMAR&hospitalNo=100000001`);
  await page.getByTitle('报告').waitFor();
  const devtools = await page.context().newCDPSession(page);
  const heap = async () => {
    await devtools.send('HeapProfiler.collectGarbage');
    return (await devtools.send('Runtime.getHeapUsage')).usedSize;
  };

  const turns = [];
  let afterTen = 0;
  for (let report = 2; report <= last; report++) {
    turns.push(await page.evaluate(turn, '下一份报告'));
    if (report === 10) afterTen = await heap();
  }
  for (let report = last - 1; report >= 1; report--) await page.evaluate(turn, '上一份报告');
  const atEnd = await heap();
  await page.close();

  // Count only the reports that needed exactly one request. This excludes uploaded documents, which need no request. It
  // also excludes indexes 19 and 39, where a second request loads more of the report list.
  const asked = turns.filter(({ request }, index) => request && index !== 19 && index !== 39);
  const shown = median(asked.map(each => each.shown));
  const request = median(asked.map(each => each.request));
  const megabytes = bytes => `${(bytes / 2 ** 20).toFixed(1)} MB`;
  return {
    title: `Reading a list of ${last} reports`,
    rows: [
      { name: 'from the turn to the next report', value: `${shown.toFixed(0)} ms` },
      { name: 'its request', value: `${request.toFixed(0)} ms` },
      limited('ratio', shown / request, 1.3),
      { name: 'memory after the first ten', value: megabytes(afterTen) },
      { name: 'after all of them and back', value: megabytes(atEnd) },
      limited('ratio', atEnd / afterTen, 1.2),
    ],
  };
}
