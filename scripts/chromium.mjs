// Finds Chromium for the browser tests. When this file is run as a script, it also installs what is missing: as root on
// Debian, Chromium and a Chinese font with apt; elsewhere, Playwright's own build of Chromium.
import { spawnSync } from 'node:child_process';
import { pathToFileURL } from 'node:url';
import { chromium as playwright } from 'playwright-core';

const executables = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  playwright.executablePath(), // Playwright's own build
];

export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  for (const executable of executables) {
    const { status, stdout } = spawnSync('sh', ['-c', `command -v "${executable}"`]);
    if (status === 0) return String(stdout).trim();
  }
}

const hasChineseFont = () => String(spawnSync('fc-list', [':lang=zh']).stdout ?? '').trim() !== '';

if (import.meta.url === pathToFileURL(process.argv[1]).href) {
  const run = command => spawnSync(command, { shell: true, stdio: 'inherit' });
  const isRoot = process.getuid?.() === 0;
  if (isRoot && !(findChromium() && hasChineseFont()))
    run('apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium fonts-noto-cjk');
  // On Linux, `install-deps` installs the libraries that Chromium needs, and may ask for a password.
  if (!findChromium())
    run('npx playwright-core install --no-shell chromium && npx playwright-core install-deps chromium');
  if (!findChromium()) {
    console.error('The browser tests need Chromium or Google Chrome: install one of them,');
    console.error('or set the environment variable CHROMIUM to the path of an existing executable.');
    process.exit(1);
  }
}
