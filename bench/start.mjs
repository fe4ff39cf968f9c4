// How soon a service stands on the screen after the host opens it, beside the least app of the same libraries, and how
// much code that takes.
import { statSync } from 'node:fs';
import { join, relative } from 'node:path';
import { modulesUntil } from './phone.mjs';

const runs = 15;

/**
 * Milliseconds from opening the page until its largest text is painted. The browser tells of it, so that nothing of
 * ours runs in the page meanwhile.
 */
async function timeUntil(browser, url, text) {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  const loaded = [];
  page.on('response', response => loaded.push(new URL(response.url()).pathname.slice(1)));
  const devtools = await page.context().newCDPSession(page);
  const painted = new Promise((done, fail) => {
    devtools.on('PerformanceTimeline.timelineEventAdded', async ({ event }) => {
      const piece = { backendNodeId: event.lcpDetails.nodeId, depth: -1 };
      const { node } = await devtools.send('DOM.describeNode', piece).catch(() => ({})); // gone by now
      if (JSON.stringify(node)?.includes(text)) done(event.time * 1000);
    });
    setTimeout(() => fail(new Error(`${text} isn't the largest text of ${url}`)), 60000).unref();
  });
  await devtools.send('PerformanceTimeline.enable', { eventTypes: ['largest-contentful-paint'] });
  await page.goto(url);
  const end = await painted;
  const time = end - (await page.evaluate(() => performance.timeOrigin));
  await page.close();
  return { time, loaded };
}

/** What a quarter of the runs undercut: the slower ones waited for the machine's other work. */
const typical = values => values.toSorted((a, b) => a - b)[values.length >> 2];
const kilobytes = bytes => `${Math.round(bytes / 1024)} KB`;

export async function bench(browser, { url, modules }) {
  const members = [];
  const floor = [];
  let loaded = [];
  for (let run = 0; run < runs; run++) {
    floor.push((await timeUntil(browser, `${url}floor/bench/floor/index.html`, 'One line of text')).time);
    // The list's introduction is drawn together with the members.
    const opened = await timeUntil(browser, `${url}?moduleName=Mine_ManageMember&app=VOMAR`, '跨院病历');
    members.push(opened.time);
    loaded = opened.loaded.filter(file => modules[file]);
  }
  const evaluated = loaded.flatMap(file => modules[file]);
  const own = evaluated.map(module => relative('src', module));
  const among = place => [...new Set(own.flatMap(module => place.exec(module)?.[1] ?? []))].join(', ');
  const size = files => files.reduce((sum, file) => sum + statSync(join('dist/site', file)).size, 0);
  return {
    title: 'Opening the member list',
    rows: [
      { name: 'from opening the page to the members', value: `${typical(members).toFixed(0)} ms` },
      { name: 'the same for one line of text', value: `${typical(floor).toFixed(0)} ms` },
      { name: 'ratio, at most 1.4', value: (typical(members) / typical(floor)).toFixed(2) },
      { name: 'code that a start loads', value: kilobytes(size(loaded)) },
      { name: 'modules evaluated until the list is drawn', value: String(evaluated.length) },
      { name: 'the same on a phone', value: String(await modulesUntil('林知夏', 'Mine_ManageMember')) },
      { name: 'services among them', value: among(/^services\/(\w+)/) },
      { name: 'subjects among them', value: among(/^(?!services|shell|trelliskit)(\w+)\//) },
    ],
  };
}
