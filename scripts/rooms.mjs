// Checks the import rules:
// - Feature modules import each other only through index.ts, and without cycles.
// - The shared library (src/trelliskit) imports no feature module.
// - No layer of the shared library imports from a higher layer, except for types.
import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

/** The layers of src/trelliskit, lowest first. A layer must not import from a higher layer, except for types. */
const rooms =
  'rules device storage service host views overlay request screens with-host form photos web names'.split(
    ' ',
  );

const imports = /(?:\bimport (type) [^;']*)?\b(?:from|import\()\s*'(\.[^']*)'/g;
/**
 * Matches imports of the kit's global `host` or of `trelliskit/service/front`. Feature modules must not import either
 * one. They get their own service's `host` from `useService()`.
 */
const ofTheKit = /import \{[^}]*\bhost\b[^}]*\} from '[./]*trelliskit\/host'|trelliskit\/service\/front'/;
const faults = [];
/**
 * Records the imports between modules. `known[a][b]` is a file in module `a` that imports module `b`. Error messages
 * name that file.
 */
const known = {};
for (const file of globSync('src/**/*.{ts,tsx}')) {
  if (file.includes('.test.')) continue;
  const [, subject, room] = file.split(sep);
  const text = readFileSync(file, 'utf8');
  if (subject !== 'shell' && ofTheKit.test(text)) faults.push(`${file}: get host from useService()`);
  for (const [, isType, path] of text.matchAll(imports)) {
    const [root, other, otherRoom] = join(dirname(file), path).split(sep);
    if (root !== 'src') continue; // Ignore imports of files outside src.
    if (subject !== other) {
      known[subject] ??= {};
      known[subject][other] = file;
      const isOpen = other === 'trelliskit' || subject === 'shell';
      if (!isOpen && otherRoom)
        faults.push(`${file}: import ${other} only through its public API (index.ts)`);
    } else if (subject === 'trelliskit' && !isType && !(rooms.indexOf(otherRoom) <= rooms.indexOf(room)))
      faults.push(`${file}: the kit layer ${room} may only import lower layers, not ${otherRoom}`);
  }
}

/** Follows a module's imports and returns an error message if they lead back to `start`. */
function circleOf(start, subject = start, road = []) {
  for (const [other, file] of Object.entries(known[subject] ?? {})) {
    if (other === start) return `${file}: import cycle, ${[...road, subject, start].join(' > ')}`;
    const circle = !road.includes(other) && circleOf(start, other, [...road, subject]);
    if (circle) return circle;
  }
}
faults.push(...Object.keys(known).flatMap(subject => circleOf(subject) ?? []));

const twins = readFileSync('playground/twins.ts', 'utf8');
for (const file of globSync('src/**/*.web.{ts,tsx}'))
  if (existsSync(file.replace('.web', '')) && !twins.includes(file.replace(/\.tsx?$/, '')))
    faults.push(`${file}: add this .web variant to playground/twins.ts`);

for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
