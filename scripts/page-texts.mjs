// Pages shown in a web view carry their own code, as text constants: every src/**/page/index.ts becomes one beside
// it. Report pages are many, so they share a kit, and only the family of a page travels with it.
import { createHash } from 'node:crypto';
import { globSync, readFileSync, writeFileSync } from 'node:fs';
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

for (const entry of globSync('src/**/page/index.ts')) {
  // One letter beyond ASCII would double what the text takes in bytecode and in memory.
  const text = await textOf(entry, { charset: 'ascii' });
  writeFileSync(`${dirname(dirname(entry))}/page.generated.ts`, `export default ${JSON.stringify(text)};\n`);
}

const reports = 'src/reports/pages';

/** Families find the kit on the page instead of bringing it along. */
const sharedKit = {
  name: 'shared-kit',
  setup({ onResolve, onLoad }) {
    onResolve({ filter: /\/kit$/ }, () => ({ path: 'kit', namespace: 'page' }));
    onLoad({ filter: /.*/, namespace: 'page' }, () => ({ contents: 'module.exports = kit' }));
  },
};

const kit = await textOf(`${reports}/page/kit.ts`, { globalName: 'kit' });
const families = {};
const pages = {};
for (const entry of globSync(`${reports}/page/pages/*.ts`)) {
  const family = basename(entry, '.ts');
  const code = await textOf(entry, { globalName: 'pages', plugins: [sharedKit] });
  families[family] = `${code}kit.show(pages)`;
  // What the head of a page says is read from the page itself.
  for (const [name, { title, takes, viewport, root, sheet, text }] of Object.entries(
    runInNewContext(`${kit}${code}pages`),
  )) {
    pages[name] = { family, title, takes, viewport, root, sheet, text };
  }
}
const wrapper = await textOf(`${reports}/page/wrapper.ts`);
const hashOf = script => createHash('sha256').update(script).digest('base64');
const hashes = { wrapper: hashOf(wrapper) };
for (const [family, code] of Object.entries(families)) hashes[family] = hashOf(kit + code);
const errorPicture = readFileSync(`${reports}/page/error.png`, 'base64');
const style = await textOf(`${reports}/page/style.css`);

const constants = {
  kit,
  wrapper,
  'families: Record<string, string>': families,
  'pages: Record<string, PageFacts>': pages,
  'hashes: Record<string, string>': hashes,
  style,
  errorPicture,
};
const lines = Object.entries(constants).map(
  ([name, value]) => `export const ${name} = ${JSON.stringify(value)};\n`,
);
writeFileSync(
  `${reports}/pages.generated.ts`,
  `import type { PageFacts } from './page/page';\n${lines.join('')}`,
);
