// Keeps the house in order: subjects know each other by their faces and in no circle, the kit knows none of them, and
// none of its rooms uses one above it. Types may name what stands above.
import { existsSync, globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

/** The kit's rooms, each above those that it may use. */
const rooms =
  'rules device storage service host views overlay request screens with-host form photos web names'.split(
    ' ',
  );

const imports = /(?:\bimport (type) [^;']*)?\b(?:from|import\()\s*'(\.[^']*)'/g;
/** Services have a host of their own, and never ask which one is in front. */
const ofTheKit = /import \{[^}]*\bhost\b[^}]*\} from '[./]*trelliskit\/host'|trelliskit\/service\/front'/;
const faults = [];
/** What each subject knows, with a file that says so. */
const known = {};
for (const file of globSync('src/**/*.{ts,tsx}')) {
  if (file.includes('.test.')) continue;
  const [, subject, room] = file.split(sep);
  const text = readFileSync(file, 'utf8');
  if (subject !== 'shell' && ofTheKit.test(text)) faults.push(`${file}: take host from useService()`);
  for (const [, isType, path] of text.matchAll(imports)) {
    const [root, other, otherRoom] = join(dirname(file), path).split(sep);
    if (root !== 'src') continue; // the browser version's stand-ins
    if (subject !== other) {
      known[subject] ??= {};
      known[subject][other] = file;
      const isOpen = other === 'trelliskit' || subject === 'shell';
      if (!isOpen && otherRoom) faults.push(`${file}: take what the face of ${other} offers (its index.ts)`);
    } else if (subject === 'trelliskit' && !isType && !(rooms.indexOf(otherRoom) <= rooms.indexOf(room)))
      faults.push(`${file}: the room ${otherRoom} isn't below ${room}`);
  }
}

/** Follows what a subject knows until it comes back to where it began. */
function circleOf(start, subject = start, road = []) {
  for (const [other, file] of Object.entries(known[subject] ?? {})) {
    if (other === start) return `${file}: a circle, ${[...road, subject, start].join(' > ')}`;
    const circle = !road.includes(other) && circleOf(start, other, [...road, subject]);
    if (circle) return circle;
  }
}
faults.push(...Object.keys(known).flatMap(subject => circleOf(subject) ?? []));

const twins = readFileSync('playground/twins.ts', 'utf8');
for (const file of globSync('src/**/*.web.{ts,tsx}'))
  if (existsSync(file.replace('.web', '')) && !twins.includes(file.replace(/\.tsx?$/, '')))
    faults.push(`${file}: list it in playground/twins.ts`);

for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
