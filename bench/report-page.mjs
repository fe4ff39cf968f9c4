// Measures how long a laboratory report with 60 results takes to appear after the platform responds. The baseline is
// the same page as static HTML.
import { build } from 'esbuild';
import { rowWithLimit } from './figures.mjs';

const { outputFiles } = await build({
  stdin: {
    contents: `
      export { reportHtmlPage } from './src/reports/pages';
      export { reportData } from './playground/reports/reportData';`,
    resolveDir: '.',
  },
  bundle: true,
  write: false,
  format: 'iife',
  globalName: 'reports',
  resolveExtensions: ['.web.tsx', '.web.ts', '.tsx', '.ts', '.js', '.json'],
  alias: { 'react-native': 'react-native-web' },
  define: { __DEV__: 'false', global: 'globalThis', 'process.env.NODE_ENV': '"production"' },
});

/**
 * Runs in the browser. Returns two average display times in milliseconds: one for the report page, and one for a
 * pre-rendered copy without scripts.
 */
async function measure(rounds) {
  const { reportHtmlPage, reportData } = window.reports;
  const service = { launch: {}, launchText: () => '', isEdition: () => false };
  const record = { reportType: '1', existFlag: '0' };
  const response = { errCode: '0', data: reportData('laboratory', 'long', 60) };
  let staticHtml = '';

  const withoutScripts = ({ documentElement }) => {
    for (const script of documentElement.querySelectorAll('script')) script.remove();
    return `<!DOCTYPE html>${documentElement.outerHTML}`;
  };
  const measureDisplayTime = async makePage => {
    const frame = document.createElement('iframe');
    frame.style.cssText = 'width:750px;height:1500px';
    document.body.append(frame);
    const start = performance.now();
    frame.srcdoc = makePage();
    await new Promise(done => {
      frame.onload = done;
    });
    staticHtml ||= withoutScripts(frame.contentDocument); // saves the first rendered page as the static HTML baseline
    await new Promise(done => requestAnimationFrame(() => setTimeout(done)));
    const time = performance.now() - start;
    frame.remove();
    return time;
  };
  // Average the faster half of the measurements. A single measurement can be off by one frame (16 ms), and the slower
  // measurements may have been delayed by other processes.
  const mean = times => {
    const best = times.sort((a, b) => a - b).slice(0, times.length / 2);
    return best.reduce((sum, time) => sum + time) / best.length;
  };

  const viewerTimes = [];
  const staticTimes = [];
  for (let round = 0; round < rounds; round++) {
    viewerTimes.push(await measureDisplayTime(() => reportHtmlPage(service, record, response)));
    staticTimes.push(await measureDisplayTime(() => staticHtml));
  }
  return [mean(viewerTimes.slice(5)), mean(staticTimes.slice(5))];
}

export async function bench(browser, { brief }) {
  const page = await browser.newPage();
  await page.addScriptTag({ content: outputFiles[0].text });
  const [viewerTime, staticTime] = await page.evaluate(measure, brief ? 10 : 100);
  await page.close();
  return {
    title: 'A laboratory report of 60 results, from answer to page',
    rows: [
      { name: 'as the report viewer shows it', value: `${viewerTime.toFixed(1)} ms` },
      { name: 'as a finished page', value: `${staticTime.toFixed(1)} ms` },
      rowWithLimit('ratio', viewerTime / staticTime, 1.4),
    ],
  };
}
