// Bundles the scripts that run in web views into string constants. Each `src/**/page/index.ts` is bundled into a
// `page.generated.ts` next to the `page` folder. Code that all report pages share (`page/kit.ts`) is bundled only once.
import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { runInNewContext } from 'node:vm';
import { build } from 'esbuild';

async function textOf(entry, options) {
  const { outputFiles } = await build({
    entryPoints: [entry],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    charset: 'utf8',
    target: ['chrome69', 'safari12'], // the oldest web views on supported phones
    // Tell esbuild that these web views support destructuring. Without this setting, esbuild rejects the syntax because
    // one edge case is unsupported.
    supported: { destructuring: true },
    legalComments: 'none',
    ...options,
  });
  return outputFiles[0].text.trim().replaceAll('</script', '<\\/script');
}

/** Writes a file only if its content has changed, so that a running dev server doesn't reload needlessly. */
function write(file, text) {
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text);
}

for (const entry of globSync('src/**/page/index.ts')) {
  // Escape non-ASCII characters, because even one would double the string's size in bytecode and in memory.
  const text = await textOf(entry, { charset: 'ascii' });
  write(`${dirname(dirname(entry))}/page.generated.ts`, `export default ${JSON.stringify(text)};\n`);
}

const reports = 'src/reports/pages';

/**
 * An esbuild plugin that resolves imports of `kit.ts` to the global variable `kit`. Without the plugin, each report
 * layout would bundle its own copy of that module.
 */
const sharedKit = {
  name: 'shared-kit',
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /\/kit$/ }, () => ({ path: 'kit', namespace: 'page' }));
    onLoad({ filter: /.*/, namespace: 'page' }, () => ({ contents: 'module.exports = kit' }));
  },
};

const kit = await textOf(`${reports}/page/kit.ts`, { globalName: 'kit' });
const layouts = {};
const pages = {};
for (const entry of globSync(`${reports}/page/layouts/*.ts`)) {
  const layout = basename(entry, '.ts');
  const code = await textOf(entry, { globalName: 'pages', plugins: [sharedKit] });
  layouts[layout] = `${code}kit.showPage(pages)`;
  // Evaluates the layout to read each page's metadata, such as its title and viewport.
  for (const [name, page] of Object.entries(runInNewContext(`${kit}${code}pages`))) {
    if (pages[name])
      throw new Error(`Two layouts define the page ${name}: ${pages[name].layout} and ${layout}`);
    const { kind, title, takes, viewport, root, text } = page;
    pages[name] = { layout, kind, title, takes, viewport, root, text };
  }
}
const wrapper = await textOf(`${reports}/page/wrapper.ts`);
const hashOf = script => createHash('sha256').update(script).digest('base64');
const hashes = { wrapper: hashOf(wrapper) };
for (const [layout, code] of Object.entries(layouts)) hashes[layout] = hashOf(kit + code);
const errorPicture = readFileSync(`${reports}/page/error.png`, 'base64');
const styles = {};
for (const name of ['base', 'paper', 'phone']) styles[name] = await textOf(`${reports}/page/${name}.css`);

const constants = {
  kit,
  wrapper,
  'layouts: Record<string, string>': layouts,
  'pages: Record<string, PageFacts>': pages,
  'hashes: Record<string, string>': hashes,
  styles,
  errorPicture,
};
const lines = Object.entries(constants).map(
  ([name, value]) => `export const ${name} = ${JSON.stringify(value)};\n`,
);
write(`${reports}/pages.generated.ts`, `import type { PageFacts } from './page/page';\n${lines.join('')}`);
