// Starts the browser version with `npm start` on a free port. `stop.mjs` stops the server after the tests.
import { spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { findChromium } from '../scripts/chromium.mjs';

const freePort = () =>
  new Promise(resolve => {
    const server = createServer().listen(0, () => {
      const { port } = server.address();
      server.close(() => resolve(port));
    });
  });

export default async function start() {
  const PORT = String(await freePort());
  // `--bypass-lock` lets Vite start even if the developer already has a dev server running.
  const server = spawn('npm', ['start', '--', '--bypass-lock'], {
    env: { ...process.env, PORT },
    detached: true,
  });
  await new Promise((resolve, reject) => {
    let output = '';
    const collectOutput = text => {
      output += text;
      if (output.includes(`:${PORT}`)) resolve();
    };
    server.stdout.on('data', collectOutput);
    server.stderr.on('data', collectOutput);
    const onFailure = () => reject(new Error(`npm start isn't ready: ${output}`));
    server.on('exit', onFailure);
    setTimeout(onFailure, 600000).unref(); // `npm start` may have to install the dependencies first
  });
  process.env.SITE = `http://localhost:${PORT}`;
  process.env.CHROMIUM = findChromium();
  globalThis.stopSite = () => process.kill(-server.pid);
}
