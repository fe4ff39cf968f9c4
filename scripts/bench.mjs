// Prints what each bench/*.mjs measures. `npm run bench start` runs one of them.
import { globSync } from 'node:fs';
import { basename, resolve } from 'node:path';
import { chromium } from 'playwright-core';
import { startSite } from '../bench/site.mjs';
import { chromium as installed } from './chromium.mjs';

const wanted = process.argv.slice(2);
const site = await startSite();
const browser = await chromium.launch({ executablePath: installed() });
try {
  for (const file of globSync('bench/*.mjs').sort()) {
    const { bench } = await import(resolve(file));
    if (!bench || (wanted.length && !wanted.includes(basename(file, '.mjs')))) continue;
    const { title, rows } = await bench(browser, site);
    const width = Math.max(...rows.map(({ name }) => name.length));
    console.log(`\n${title}`);
    for (const { name, value } of rows) console.log(`  ${name.padEnd(width)}  ${value}`);
  }
} finally {
  await browser.close();
  await site.close();
}
