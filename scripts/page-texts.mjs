// Pages shown in a web view carry their own code, as text constants: every src/**/page/index.ts becomes one beside
// it. Report pages are many, so they share a kit, and only the layout of a page travels with it.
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
    target: ['chrome69', 'safari12'], // the oldest web views of supported phones
    supported: { destructuring: true }, // they only miss an odd corner of it
    legalComments: 'none',
    ...options,
  });
  return outputFiles[0].text.trim().replaceAll('</script', '<\\/script');
}

/** Leaves a file alone that says the same already, so that a running browser version needn't load it anew. */
function write(file, text) {
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text);
}

for (const entry of globSync('src/**/page/index.ts')) {
  // One letter beyond ASCII would double what the text takes in bytecode and in memory.
  const text = await textOf(entry, { charset: 'ascii' });
  write(`${dirname(dirname(entry))}/page.generated.ts`, `export default ${JSON.stringify(text)};\n`);
}

const reports = 'src/reports/pages';

/** Layouts find the kit on the page instead of bringing it along. */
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
  // What the head of a page says is read from the page itself.
  for (const [name, page] of Object.entries(runInNewContext(`${kit}${code}pages`))) {
    if (pages[name]) throw new Error(`Two layouts have a page ${name}: ${pages[name].layout} and ${layout}`);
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
