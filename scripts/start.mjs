// Serves the browser version. If a server is already running, prints its URL instead.
import { spawn } from 'node:child_process';

const env = { ...process.env, NO_COLOR: '1', VITE_CONFIG_NATIVE_IGNORE_WARNING: 'true' };
const server = spawn('vite', process.argv.slice(2), { env, stdio: ['inherit', 'inherit', 'pipe'] });
server.stderr.on('data', said => {
  const [, where] = /Found another Vite dev process .* at (\S+)/.exec(said) ?? [];
  const [, port] = /Port (\d+) is already in use/.exec(said) ?? [];
  if (where) console.error(`The server is already running: ${where}`);
  else if (port) console.error(`Port ${port} is in use: choose another with PORT=8080 npm start`);
  else process.stderr.write(said);
});
server.on('exit', code => process.exit(code ?? 0));
