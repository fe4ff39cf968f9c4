// Keeps the house without circles: no room of the kit knows one above it, no subject one that knows it.
import { globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

/** The kit's rooms, each above those that it may use. */
const rooms =
  'rules device storage session host views overlay request screens with-host form photos web names'.split(
    ' ',
  );

const imports = /\b(?:from|import\()\s*'(\.[^']*)'/g;
const known = new Map();
const faults = [];
for (const file of globSync('src/**/*.{ts,tsx}')) {
  if (file.includes('.test.')) continue;
  const [, subject, room] = file.split(sep);
  for (const [, path] of readFileSync(file, 'utf8').matchAll(imports)) {
    const [, other, otherRoom] = join(dirname(file), path).split(sep);
    if (subject === other && subject === 'trelliskit') {
      const isAbove = rooms.indexOf(otherRoom) > rooms.indexOf(room);
      if (isAbove || !rooms.includes(room)) faults.push(`${file}: the room ${otherRoom} is above ${room}`);
    } else if (subject !== other) known.set(subject, (known.get(subject) ?? new Map()).set(other, file));
  }
}

/** Follows what a subject knows until it comes back to one that it has passed. */
function follow(subject, road) {
  if (road.includes(subject)) {
    const circle = [...road.slice(road.indexOf(subject)), subject];
    return `${known.get(road.at(-1)).get(subject)}: a circle, ${circle.join(' > ')}`;
  }
  for (const other of known.get(subject)?.keys() ?? []) {
    const fault = follow(other, [...road, subject]);
    if (fault) return fault;
  }
}
for (const subject of known.keys()) {
  const fault = follow(subject, []);
  if (fault && !faults.includes(fault)) faults.push(fault);
}

for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
