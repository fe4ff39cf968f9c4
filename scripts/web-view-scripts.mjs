// Bundles the scripts that run in web views, and writes each bundle as a string constant.
// Each `src/**/page/index.ts` produces a `page.generated.ts` file next to its `page` folder.
// The report pages produce `pages.generated.ts`, which holds one copy of their shared code (`page/kit.ts`).
import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { runInNewContext } from 'node:vm';
import { build } from 'esbuild';

async function bundleText(entry, options) {
  const { outputFiles } = await build({
    entryPoints: [entry],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    charset: 'utf8',
    target: ['chrome69', 'safari12'], // the oldest web views on supported phones
    // Allow destructuring. The target web views support it except for one edge case, so esbuild rejects it by default.
    supported: { destructuring: true },
    legalComments: 'none',
    ...options,
  });
  return outputFiles[0].text.trim().replaceAll('</script', '<\\/script');
}

/** Writes a file only if its content has changed, so that a running dev server doesn't reload needlessly. */
function writeIfChanged(file, text) {
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text);
}

for (const entry of globSync('src/**/page/index.ts')) {
  // `charset: 'ascii'` escapes non-ASCII characters. A single unescaped character would double the size of the whole
  // string, both in the app's bytecode and in memory.
  const text = await bundleText(entry, { charset: 'ascii' });
  writeIfChanged(`${dirname(dirname(entry))}/page.generated.ts`, `export default ${JSON.stringify(text)};\n`);
}

const reports = 'src/reports/pages';

/**
 * An esbuild plugin that replaces imports of `kit.ts` with the global variable `kit`. All report layouts use `kit.ts`,
 * so without the plugin every layout's bundle would contain a copy.
 */
const sharedKit = {
  name: 'shared-kit',
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /\/kit$/ }, () => ({ path: 'kit', namespace: 'page' }));
    onLoad({ filter: /.*/, namespace: 'page' }, () => ({ contents: 'module.exports = kit' }));
  },
};

const kit = await bundleText(`${reports}/page/kit.ts`, { globalName: 'kit' });
const layouts = {};
const pages = {};
for (const entry of globSync(`${reports}/page/layouts/*.ts`)) {
  const layout = basename(entry, '.ts');
  const code = await bundleText(entry, { globalName: 'pages', plugins: [sharedKit] });
  layouts[layout] = `${code}kit.showPage(pages)`;
  // Run the layout's code to read the metadata of each page that it defines, such as the title and viewport.
  for (const [name, page] of Object.entries(runInNewContext(`${kit}${code}pages`))) {
    if (pages[name])
      throw new Error(`Two layouts define the page ${name}: ${pages[name].layout} and ${layout}`);
    const { kind, title, payloadType, viewport, rootFontSize, fontSize } = page;
    pages[name] = { layout, kind, title, payloadType, viewport, rootFontSize, fontSize };
  }
}
const wrapper = await bundleText(`${reports}/page/wrapper.ts`);
const hashOf = script => createHash('sha256').update(script).digest('base64');
const hashes = { wrapper: hashOf(wrapper) };
for (const [layout, code] of Object.entries(layouts)) hashes[layout] = hashOf(kit + code);
const errorPicture = readFileSync(`${reports}/page/error.png`, 'base64');
const styles = {};
for (const name of ['base', 'paper', 'phone']) styles[name] = await bundleText(`${reports}/page/${name}.css`);

const constants = {
  kit,
  wrapper,
  'layouts: Record<string, string>': layouts,
  'pages: Record<string, PageMetadata>': pages,
  'hashes: Record<string, string>': hashes,
  styles,
  errorPicture,
};
const lines = Object.entries(constants).map(
  ([name, value]) => `export const ${name} = ${JSON.stringify(value)};\n`,
);
writeIfChanged(
  `${reports}/pages.generated.ts`,
  `import type { PageMetadata } from './page/page';\n${lines.join('')}`,
);
