// Builds and serves the browser version in release mode, along with a baseline app (bench/baseline) for comparison.
import { build, preview } from 'vite';

export async function startSite() {
  const modules = {}; // maps each output file's name to the source modules bundled into that file
  const recordModules = {
    name: 'remember-modules',
    generateBundle(_, files) {
      for (const file of Object.values(files)) modules[file.fileName] = Object.keys(file.modules ?? {});
    },
  };
  const buildTo = (outDir, options) =>
    build({
      logLevel: 'error',
      plugins: [recordModules],
      ...options,
      build: { outDir, emptyOutDir: true, ...options?.build },
    });
  await buildTo('dist/site');
  await buildTo('dist/site/baseline', {
    base: '/baseline/',
    build: { rolldownOptions: { input: 'bench/baseline/index.html' } },
  });
  const server = await preview({ build: { outDir: 'dist/site' }, preview: { port: 0 }, logLevel: 'error' });
  return { url: server.resolvedUrls.local[0], modules, close: () => server.close() };
}
