// Checks the import rules:
// - Feature modules (the folders in src other than shell and trelliskit) import each other only through index.ts.
// - There are no import cycles between the folders in src.
// - The shared library (src/trelliskit) imports no feature module.
// - No layer of the shared library imports from a higher layer, except for types.
// - Feature modules import neither the global `host` nor `trelliskit/service/front`.
// Also checks that playground/twins.ts lists every .web file that has a native counterpart.
import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

/** The layers of src/trelliskit, lowest first. A layer must not import from a higher layer, except for types. */
const rooms =
  'rules device storage service host views overlay request screens with-host form photos web names'.split(
    ' ',
  );

const imports = /(?:\bimport (type) [^;']*)?\b(?:from|import\()\s*'(\.[^']*)'/g;
/**
 * Matches two imports that feature modules must not use: the global `host` from `trelliskit/host`, and anything from
 * `trelliskit/service/front`. A feature module must get the `host` of its own service from `useService()`.
 */
const ofTheKit = /import \{[^}]*\bhost\b[^}]*\} from '[./]*trelliskit\/host'|trelliskit\/service\/front'/;
const faults = [];
/**
 * Records which modules import which. If module `a` imports module `b`, `known[a][b]` is the path of one file that
 * contains such an import. The error message for an import cycle shows this path.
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
