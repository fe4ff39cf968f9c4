// Serves the browser version. If a server is already running, prints its URL instead.
import { spawn } from 'node:child_process';

const env = { ...process.env, NO_COLOR: '1', VITE_CONFIG_NATIVE_IGNORE_WARNING: 'true' };
const server = spawn('vite', process.argv.slice(2), { env, stdio: ['inherit', 'inherit', 'pipe'] });
server.stderr.on('data', text => {
  const [, url] = /Found another Vite dev process .* at (\S+)/.exec(text) ?? [];
  const [, port] = /Port (\d+) is already in use/.exec(text) ?? [];
  if (url) console.error(`The server is already running: ${url}`);
  else if (port) console.error(`Port ${port} is in use: choose another with PORT=8080 npm start`);
  else process.stderr.write(text);
});
server.on('exit', code => process.exit(code ?? 0));
