// Checks the import rules:
// - Feature modules (the folders in src other than shell and trelliskit) import each other only through index.ts.
// - There are no import cycles between the folders in src.
// - The kit (src/trelliskit) imports no feature module.
// - No layer of the kit imports from a higher layer, except for types.
// - Feature modules import neither the global `host` nor `trelliskit/service/serviceStack`.
// Also checks that playground/webVariants.ts lists every .web file that has a native counterpart.
import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

/** The layers of src/trelliskit, lowest first. A layer must not import from a higher layer, except for types. */
const layers =
  'rules device storage service host views overlay request screens with-host form payment photos web names'.split(
    ' ',
  );

const imports = /(?:\bimport (type) [^;']*)?\b(?:from|import\()\s*'(\.[^']*)'/g;
/**
 * Matches two imports that feature modules must not use: the global `host` from `trelliskit/host`, and anything from
 * `trelliskit/service/serviceStack`. A feature module must get the `host` of its own service from `useService()`.
 */
const forbiddenImports =
  /import \{[^}]*\bhost\b[^}]*\} from '[./]*trelliskit\/host'|trelliskit\/service\/serviceStack'/;
const problems = [];
/**
 * Records which modules import which. If module `a` imports module `b`, `importsByModule[a][b]` is the path of one file
 * that contains such an import. The error message for an import cycle shows this path.
 */
const importsByModule = {};
for (const file of globSync('src/**/*.{ts,tsx}')) {
  if (file.includes('.test.')) continue;
  const [, moduleName, layer] = file.split(sep);
  const text = readFileSync(file, 'utf8');
  if (moduleName !== 'shell' && forbiddenImports.test(text))
    problems.push(`${file}: get host from useService()`);
  for (const [, isType, path] of text.matchAll(imports)) {
    const [root, other, otherLayer] = join(dirname(file), path).split(sep);
    if (root !== 'src') continue;
    if (moduleName !== other) {
      importsByModule[moduleName] ??= {};
      importsByModule[moduleName][other] = file;
      const isUnrestricted = other === 'trelliskit' || moduleName === 'shell';
      if (!isUnrestricted && otherLayer)
        problems.push(`${file}: import ${other} only through its public API (index.ts)`);
    } else if (
      moduleName === 'trelliskit' &&
      !isType &&
      !(layers.indexOf(otherLayer) <= layers.indexOf(layer))
    )
      problems.push(`${file}: the kit layer ${layer} may only import lower layers, not ${otherLayer}`);
  }
}

/** Follows a module's imports and returns an error message if they lead back to `start`. */
function findCycle(start, moduleName = start, visitedModules = []) {
  for (const [other, file] of Object.entries(importsByModule[moduleName] ?? {})) {
    if (other === start)
      return `${file}: import cycle, ${[...visitedModules, moduleName, start].join(' > ')}`;
    const cycle = !visitedModules.includes(other) && findCycle(start, other, [...visitedModules, moduleName]);
    if (cycle) return cycle;
  }
}
problems.push(...Object.keys(importsByModule).flatMap(moduleName => findCycle(moduleName) ?? []));

const listedVariants = readFileSync('playground/webVariants.ts', 'utf8');
for (const file of globSync('src/**/*.web.{ts,tsx}'))
  if (existsSync(file.replace('.web', '')) && !listedVariants.includes(file.replace(/\.tsx?$/, '')))
    problems.push(`${file}: add this .web variant to playground/webVariants.ts`);

for (const problem of problems) console.error(problem);
process.exitCode = problems.length ? 1 : 0;
