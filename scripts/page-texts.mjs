// Pages shown in a web view carry their own code: every src/**/page/index.ts becomes one text constant beside it.
import { globSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { build } from 'esbuild';

for (const entry of globSync('src/**/page/index.ts')) {
  const { outputFiles } = await build({
    entryPoints: [entry],
    bundle: true,
    minify: true,
    write: false,
    format: 'iife',
    target: ['chrome69', 'safari12'], // the oldest web views of supported phones
    legalComments: 'none',
  });
  const text = outputFiles[0].text.replaceAll('</script', '<\\/script');
  writeFileSync(`${dirname(dirname(entry))}/page.generated.ts`, `export default ${JSON.stringify(text)};\n`);
}
