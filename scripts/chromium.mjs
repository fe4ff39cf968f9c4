// Finds Chromium for the browser tests. When this file is run as a script, it tries to install Chromium and a Chinese
// font with apt if either is missing.
import { execSync, spawnSync } from 'node:child_process';
import { pathToFileURL } from 'node:url';

const executableNames = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

export function chromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  for (const name of executableNames) {
    const { status, stdout } = spawnSync('sh', ['-c', `command -v ${name}`]);
    if (status === 0) return String(stdout).trim();
  }
}

const hasChineseFont = () => String(spawnSync('fc-list', [':lang=zh']).stdout ?? '').trim() !== '';

if (import.meta.url === pathToFileURL(process.argv[1]).href && !(chromium() && hasChineseFont())) {
  try {
    execSync('apt-get update -qq && apt-get install -y -qq chromium fonts-noto-cjk', { stdio: 'inherit' });
  } catch {
    // Ignore a failed installation here. The check below reports an error if Chromium is still missing.
  }
  if (!chromium()) {
    console.error(
      'The browser tests need Chromium: install it (Debian: apt install chromium fonts-noto-cjk),',
    );
    console.error('or set the environment variable CHROMIUM to the path of an existing executable.');
    process.exit(1);
  }
}
