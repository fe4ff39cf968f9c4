// How soon a service stands on the screen after the host opens it, beside the least app of the same libraries.
import { statSync } from 'node:fs';
import { join } from 'node:path';

const runs = 15;

/** Milliseconds from opening the page to the frame that shows a text. */
async function timeUntil(browser, url, text) {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  await page.addInitScript(awaited => {
    const look = () => {
      if (document.body?.textContent.includes(awaited)) window.shownAfter = performance.now();
      else requestAnimationFrame(look);
    };
    look();
  }, text);
  const loaded = [];
  page.on('response', response => loaded.push(new URL(response.url()).pathname.slice(1)));
  await page.goto(url);
  const time = await page.waitForFunction(() => window.shownAfter);
  const result = { time: await time.jsonValue(), loaded };
  await page.close();
  return result;
}

const median = values => values.toSorted((a, b) => a - b)[values.length >> 1];
const kilobytes = bytes => `${Math.round(bytes / 1024)} KB`;

export async function bench(browser, { url, modules }) {
  const members = [];
  const floor = [];
  let loaded = [];
  for (let run = 0; run < runs; run++) {
    floor.push((await timeUntil(browser, `${url}floor/bench/floor/index.html`, 'One line of text')).time);
    const opened = await timeUntil(browser, `${url}?moduleName=Mine_ManageMember&app=VOMAR`, '林知夏');
    members.push(opened.time);
    loaded = opened.loaded.filter(file => modules[file]);
  }
  const evaluated = loaded.flatMap(file => modules[file]);
  const services = new Set(evaluated.flatMap(module => /\/src\/([A-Z]\w+)\//.exec(module)?.[1] ?? []));
  const size = files => files.reduce((sum, file) => sum + statSync(join('dist/site', file)).size, 0);
  return {
    title: 'Opening the member list',
    rows: [
      { name: 'from opening the page to the members', value: `${median(members).toFixed(0)} ms` },
      { name: 'the same for one line of text', value: `${median(floor).toFixed(0)} ms` },
      { name: 'ratio, at most 1.3', value: (median(members) / median(floor)).toFixed(2) },
      { name: 'code that a start loads', value: kilobytes(size(loaded)) },
      { name: 'modules that a start evaluates', value: String(evaluated.length) },
      { name: 'services among them', value: [...services].join(', ') },
    ],
  };
}
