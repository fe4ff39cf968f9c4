// Measures the time to display a chart with 90 days of blood pressure readings. The baseline is the same chart in a
// plain page that loads the chart library from disk.
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from 'esbuild';
import { median, rowWithLimit } from './figures.mjs';

const days = Array.from({ length: 90 }, (_, day) => `${1 + Math.floor(day / 30)}-${1 + (day % 30)}`);
const option = {
  animation: false,
  xAxis: { type: 'category', data: days },
  yAxis: { scale: true },
  dataZoom: [{ type: 'inside' }],
  series: [{ type: 'line', data: days.map((_, day) => 120 + (day % 17)) }],
};

const { outputFiles } = await build({
  stdin: {
    contents: `export { createChartPage } from './src/trelliskit/web/chart/chartPage'`,
    resolveDir: '.',
  },
  bundle: true,
  write: false,
  format: 'iife',
  globalName: 'chart',
});

const library = pathToFileURL('node_modules/echarts/dist/echarts.min.js');
const plainPageHtml = `<!DOCTYPE html><meta charset="utf-8"><div id="main" style="height:400px"></div>
<script src="${library}"></script>
<script>echarts.init(document.getElementById('main')).setOption(${JSON.stringify(option)})</script>`;

/**
 * Measures how many milliseconds the chart takes to appear. Runs in the browser and returns two lists of times: one for
 * `createChartPage` and one for the baseline page.
 */
async function measure({ option, plainPageUrl, rounds }) {
  const measureDisplayTime = async loadContent => {
    const frame = document.createElement('iframe');
    frame.style.cssText = 'width:375px;height:400px';
    document.body.append(frame);
    const start = performance.now();
    loadContent(frame);
    await new Promise(done => {
      frame.onload = done;
    });
    await new Promise(done => requestAnimationFrame(() => setTimeout(done)));
    const time = performance.now() - start;
    frame.remove();
    return time;
  };
  const chartTimes = [];
  const plainPageTimes = [];
  for (let round = 0; round < rounds; round++) {
    chartTimes.push(
      await measureDisplayTime(frame => {
        frame.srcdoc = window.chart.createChartPage({ option });
      }),
    );
    plainPageTimes.push(
      await measureDisplayTime(frame => {
        frame.src = plainPageUrl;
      }),
    );
  }
  return [chartTimes, plainPageTimes];
}

export async function bench(browser, { brief }) {
  const folder = mkdtempSync(join(tmpdir(), 'chart-'));
  const urlOf = name => pathToFileURL(join(folder, name)).href;
  writeFileSync(join(folder, 'plain.html'), plainPageHtml);
  writeFileSync(join(folder, 'screen.html'), '<!DOCTYPE html><body>');
  const page = await browser.newPage();
  await page.goto(urlOf('screen.html'));
  await page.addScriptTag({ content: outputFiles[0].text });
  const warmUp = 5;
  const rounds = warmUp + (brief ? 1 : 35);
  const times = await page.evaluate(measure, { option, plainPageUrl: urlOf('plain.html'), rounds });
  const [chartTime, plainPageTime] = times.map(values => median(values.slice(warmUp)));
  await page.close();
  rmSync(folder, { recursive: true });
  return {
    title: 'A chart of 90 points, until it is drawn',
    rows: [
      { name: 'as screens show it', value: `${chartTime.toFixed(1)} ms` },
      { name: 'in a plain page with the library on disk', value: `${plainPageTime.toFixed(1)} ms` },
      rowWithLimit('ratio', chartTime / plainPageTime, 1.2),
    ],
  };
}
