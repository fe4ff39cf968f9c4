// Measures each service's start-up time and the amount of code that the service loads. The time is compared with that
// of a minimal app that uses the same libraries.
import { statSync } from 'node:fs';
import { join, relative } from 'node:path';
import { countModulesByService, firstTexts } from './phone.mjs';

const LIMIT = 1.8;

/** Sets a performance mark when the given text is first painted. */
const markWhenPainted = text => {
  const observer = new MutationObserver(() => {
    if (!document.body?.textContent.includes(text)) return;
    observer.disconnect();
    requestAnimationFrame(() => setTimeout(() => performance.mark('painted')));
  });
  observer.observe(document, { childList: true, subtree: true, characterData: true });
};

/** Opens the page and waits until `text` is painted. Returns the time taken, in milliseconds, and the loaded files. */
async function timeUntil(browser, url, text) {
  const page = await browser.newPage({ viewport: { width: 375, height: 812 } });
  const loaded = [];
  page.on('response', response => loaded.push(new URL(response.url()).pathname.slice(1)));
  await page.addInitScript(markWhenPainted, text);
  await page.goto(url);
  const painted = () => performance.getEntriesByName('painted')[0]?.startTime;
  const time = await (await page.waitForFunction(painted, undefined, { polling: 100 })).jsonValue();
  await page.close();
  return { time, loaded };
}

/**
 * Returns the lower quartile of the measured times. The faster runs are more reliable, because other processes on the
 * machine can slow a run down.
 */
const lowerQuartile = values => values.toSorted((a, b) => a - b)[values.length >> 2];
const kilobytes = bytes => `${Math.round(bytes / 1024)} KB`;

export async function bench(browser, { url, modules, brief }) {
  const runs = brief ? 1 : 9;
  const phoneModuleCounts = await countModulesByService();
  const names = Object.keys(firstTexts);
  const times = new Map([['', []], ...names.map(name => [name, []])]);
  const files = {};
  for (let run = 0; run < runs; run++) {
    times
      .get('')
      .push((await timeUntil(browser, `${url}baseline/bench/baseline/index.html`, 'One line')).time);
    for (const name of names) {
      const { time, loaded } = await timeUntil(browser, `${url}?moduleName=${name}`, firstTexts[name]);
      times.get(name).push(time);
      files[name] = loaded.filter(file => modules[file]);
    }
  }
  const baselineTime = lowerQuartile(times.get(''));
  const sizeOf = loaded => loaded.reduce((sum, file) => sum + statSync(join('dist/site', file)).size, 0);
  const featureModulesOf = loaded => {
    const moduleNames = loaded
      .flatMap(file => modules[file])
      .map(module => relative('src', module).split('/')[0]);
    return [...new Set(moduleNames)]
      .filter(name => /^(?!services|shell|trelliskit)[\w-]+$/.test(name))
      .join(', ');
  };
  const services = names
    .map(name => ({ name, ratio: lowerQuartile(times.get(name)) / baselineTime }))
    .sort((a, b) => b.ratio - a.ratio)
    .map(({ name, ratio }) => ({
      name,
      isOver: ratio > LIMIT,
      value: [
        ratio.toFixed(2).padEnd(5),
        kilobytes(sizeOf(files[name])).padEnd(9),
        `${phoneModuleCounts[name]} modules on a phone`,
        featureModulesOf(files[name]),
      ].join('  '),
    }));
  return {
    title: `Opening each service, as a multiple of one line of text (${baselineTime.toFixed(0)} ms), at most ${LIMIT}`,
    rows: services,
  };
}
