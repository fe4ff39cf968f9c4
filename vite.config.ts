import { execFile } from 'node:child_process';
import { readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { resolve } from 'node:path';
import { defineConfig, type Plugin } from 'vite';
import { reply } from './playground/platform';
import { barcodePicture } from './playground/platform/barcode';

const extensions = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.jsx', '.json'];

/**
 * Serves the images and barcodes that report pages request. Image files are served with CORS open to any origin,
 * because report pages run in sandboxed iframes.
 */
function servePicture(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const { pathname, searchParams } = new URL(request.url ?? '', 'http://platform');
  if (pathname === '/HelpersUrlToBarcode')
    return response
      .setHeader('Content-Type', 'image/svg+xml')
      .end(barcodePicture(searchParams.get('text') ?? ''));
  const name = /\/(?:patienthtml|public)\/.*?(\w+\.(?:png|jpg))$/.exec(pathname)?.[1];
  if (!name) return next();
  response.setHeader('Access-Control-Allow-Origin', '*');
  response.end(readFileSync(`playground/platform/pictures/${name}`));
}

/** Serves stand-ins for three web pages that screens embed: the map, the video and the questionnaire. */
function serveWebPage(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const name = /\/(around|tigamVideo|questionnaire)\b/.exec(request.url ?? '')?.[1];
  if (!name) return next();
  response.setHeader('Content-Type', 'text/html; charset=utf-8');
  response.end(readFileSync(`playground/platform/pages/${name}.html`));
}

async function handlePlatformRequest(request: IncomingMessage, response: ServerResponse) {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part);
  const text = Buffer.concat(parts).toString();
  const { pathname, search } = new URL(request.url ?? '', 'http://platform');
  const responseText = await reply({
    path: pathname + search,
    version: String(request.headers['api-version']),
    body: text ? JSON.parse(text) : undefined,
  });
  // Simulate a dropped connection if the stand-in platform returns `undefined`. One byte is sent first, because a
  // browser retries a request if it has received nothing.
  if (responseText === undefined) response.writeHead(200).write(' ', () => request.socket.destroy());
  else
    response
      .setHeader('Content-Type', 'application/json')
      // Links in the sample data use a placeholder origin. Replace that origin with the stand-in platform's address.
      .end(responseText.replaceAll('https://questions.example', `http://${request.headers.host}/platform`));
}

const platform: Plugin = {
  name: 'hospital-platform',
  configureServer: ({ middlewares }) => {
    middlewares.use('/platform', servePicture);
    middlewares.use('/platform', serveWebPage);
    middlewares.use('/platform', handlePlatformRequest);
  },
  configurePreviewServer: ({ middlewares }) => {
    middlewares.use('/platform', servePicture);
    middlewares.use('/platform', serveWebPage);
    middlewares.use('/platform', handlePlatformRequest);
  },
};

/**
 * Regenerates the JavaScript that is embedded in web views whenever a source file in a `page` folder changes. Test
 * files are ignored.
 */
const webViewScripts: Plugin = {
  name: 'web-view-scripts',
  configureServer({ watcher }) {
    let lastRun = Promise.resolve();
    let isScheduled = false;
    const generate = () =>
      new Promise<void>(done => {
        isScheduled = false;
        execFile(process.execPath, ['scripts/web-view-scripts.mjs'], (_, __, errors) => {
          if (errors) console.error(errors);
          done();
        });
      });
    watcher.on('all', (_, file) => {
      if (isScheduled || !/[/\\]src[/\\].*[/\\]page[/\\]/.test(file) || file.includes('.test.')) return;
      isScheduled = true;
      lastRun = lastRun.then(generate);
    });
  },
};

/** Preloads the `frame` chunk, which every service needs, instead of waiting for the entry script to request it. */
const preloadFrame: Plugin = {
  name: 'frame-ahead',
  transformIndexHtml(_, { bundle = {} }) {
    const frame = Object.values(bundle).find(({ name }) => name === 'frame');
    if (frame?.type !== 'chunk') return;
    return [frame.fileName, ...frame.imports].map(file => ({
      tag: 'link',
      attrs: { rel: 'modulepreload', crossorigin: true, href: `/${file}` },
    }));
  },
};

export default defineConfig(({ command }) => ({
  plugins: [platform, webViewScripts, preloadFrame],
  server: { port: Number(process.env.PORT ?? 5173), strictPort: true },
  preview: { port: Number(process.env.PORT ?? 5173), strictPort: true },
  resolve: {
    extensions,
    alias: [
      { find: /^react-native$/, replacement: 'react-native-web' },
      // Use the browser's own SVG elements, because react-native-svg would add all of react-native-web to the bundle.
      { find: /^react-native-svg$/, replacement: resolve('src/trelliskit/device/drawings.web.tsx') },
    ],
  },
  build: {
    outDir: 'dist/web',
    rolldownOptions: {
      shimMissingExports: true,
      checks: { moduleLevelDirective: false },
      // Split the code into several chunks, so that the browser loads them in parallel at start-up.
      output: {
        // Run a module only when it is imported, not as soon as its chunk loads.
        strictExecutionOrder: true,
        codeSplitting: {
          groups: [
            { name: 'start', tags: ['$initial'], priority: 1 },
            { name: 'react', test: /node_modules.(react-dom|scheduler)/, priority: 1 },
            { name: 'views', test: /node_modules.react-native-web/, priority: 1 },
            { name: 'navigation', test: /node_modules.@react-navigation/, priority: 1 },
            // The parts of `trelliskit` that all services use.
            { name: 'frame', test: /playground.service\.ts$|trelliskit.(rules|screens|service)./ },
            // Put the modules that many screens import into one chunk, to avoid dozens of small chunks.
            { name: 'shared', minShareCount: 6 },
          ],
        },
      },
    },
  },
  optimizeDeps: {
    entries: ['index.html'],
    rolldownOptions: { shimMissingExports: true, resolve: { extensions } },
  },
  define: {
    __DEV__: String(command === 'serve'),
    global: 'globalThis',
    'process.env.NODE_ENV': JSON.stringify(command === 'serve' ? 'development' : 'production'),
  },
}));
