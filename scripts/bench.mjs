// Runs the benchmarks in bench/*.mjs, prints the results and fails if a limit is exceeded. `npm run bench start` runs
// only bench/start.mjs. `--brief` does a minimal run, which only checks that the benchmarks still work.
import { globSync } from 'node:fs';
import { basename, resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { startSite } from '../bench/site.mjs';
import { findChromium } from './chromium.mjs';

const brief = process.argv.includes('--brief');
const selectedBenchmarks = process.argv.slice(2).filter(argument => argument !== '--brief');
const site = await startSite();
const browser = await chromium.launch({ executablePath: findChromium() });
for (const file of globSync('bench/*.mjs').sort()) {
  const name = basename(file, '.mjs');
  if (selectedBenchmarks.length && !selectedBenchmarks.includes(name)) continue;
  try {
    const { bench } = await import(resolve(file));
    if (!bench) continue; // a helper module, not a benchmark
    const { title, rows } = await bench(browser, { ...site, brief });
    if (brief) continue;
    const width = Math.max(...rows.map(row => row.name.length));
    console.log(`\n${title}`);
    for (const { name, value, isOver } of rows)
      console.log(`${isOver ? '!' : ' '} ${name.padEnd(width)}  ${value}`);
    if (rows.some(({ isOver }) => isOver)) process.exitCode = 1;
  } catch (failure) {
    console.error(`\nBenchmark ${name} failed:`, failure);
    process.exitCode = 1;
  }
}
await browser.close();
await site.close();
process.exit(); // the benchmarks may have left timers running
