// Generates the city table for the address picker. `scripts/setup.mjs` runs this script if the table is missing or older
// than the script.
import { writeFileSync } from 'node:fs';
import { areaList } from '@vant/area-data';
import { pinyin } from 'pinyin-pro';

/**
 * Returns a name's pinyin with each syllable capitalised: "BeiJingShi". The name is converted as a whole, because a
 * character's reading can depend on its context.
 */
const toPinyin = text =>
  pinyin(text, { toneType: 'none', type: 'array', surname: 'off' })
    .map(syllable => syllable.charAt(0).toUpperCase() + syllable.slice(1))
    .join('')
    .replace(/ü/g, 'v');

/**
 * Returns whether a county-level area is governed directly by its province. The code of such an area has "90" as its
 * third and fourth digits.
 */
const isGovernedByProvince = code => code.slice(2, 4) === '90';
const isPlace = name => !/^(县|市辖区)$|直辖/.test(name);

const entries = [areaList.city_list, areaList.county_list].flatMap((list, level) =>
  Object.entries(list).map(([code, name]) => ({
    name,
    pinyinName: toPinyin(name),
    // The app's city search lists only cities. An area that is governed directly by its province counts as a city.
    isCity: level === 0 || isGovernedByProvince(code),
    code,
  })),
);
const seenKeys = new Set();
const lines = entries
  .filter(({ name, isCity }) => {
    const key = `${name}${isCity}`;
    return isPlace(name) && !seenKeys.has(key) && seenKeys.add(key);
  })
  .map(entry => ({ ...entry, order: entry.pinyinName.toLowerCase() }))
  .sort((a, b) => (a.order < b.order ? -1 : a.order > b.order ? 1 : a.code - b.code))
  .map(({ name, pinyinName, isCity }) => `${isCity ? '' : '-'}${pinyinName}${name}`);
writeFileSync(
  'src/orders/addresses/cities.generated.ts',
  `// Made by scripts/cities.mjs.\nexport const cityTable =\n  '${lines.join(' ')}';\n`,
);
