// Installs the dependencies and generates the source files that a fresh checkout lacks. npm runs this script before
// commands such as `npm start` and `npm test`. The script is fast when everything is up to date.
import { execSync } from 'node:child_process';
import { lstatSync, statSync } from 'node:fs';

const run = command => execSync(command, { stdio: 'inherit' });
const modifiedAt = file => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;

// Skip `npm ci` if node_modules is a symlink, because the folder then belongs to another checkout.
const isSymlink = lstatSync('node_modules', { throwIfNoEntry: false })?.isSymbolicLink();
if (!isSymlink && modifiedAt('node_modules/.package-lock.json') < modifiedAt('package-lock.json'))
  run('npm ci --loglevel error');

// React Native's tools need Node 22.13 or later. If Node is older, install Node 24 in node_modules, where npm scripts
// will find it. This version is published for both Linux and macOS; many others are missing for Macs.
const [major, minor] = String(execSync('node -p process.versions.node')).split('.').map(Number);
if (major < 22 || (major === 22 && minor < 13)) run('npm i --no-save --loglevel error node@24.18.1');

run('node scripts/web-view-scripts.mjs');
if (modifiedAt('src/orders/addresses/cities.generated.ts') < modifiedAt('scripts/cities.mjs'))
  run('node scripts/cities.mjs');
