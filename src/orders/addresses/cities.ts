import { cityTable } from './cities.generated';

interface CityOrDistrict {
  name: string;
  /** The name in pinyin. */
  pinyin: string;
  /** The first pinyin letter of each character in the name. */
  initials: string;
  /** True for a city, false for a district. */
  isCity: boolean;
}

const citiesAndDistricts: CityOrDistrict[] = cityTable.split(' ').map(entry => {
  const [, districtMark, pinyinText = '', name = ''] = /^(-?)([a-z]+)(.+)$/i.exec(entry) ?? [];
  const initials = pinyinText.replace(/[a-z]/g, '').toLowerCase();
  return { name, pinyin: pinyinText.toLowerCase(), initials, isCity: !districtMark };
});

export interface CityRow {
  name: string;
  isLetterHeading?: boolean;
}

/** Rows for all cities and districts, grouped under a heading row for each initial letter. */
export const cityRows: CityRow[] = [];
/** The index of each letter's heading row. */
export const letterRowIndexes = new Map<string, number>();
for (const { name, pinyin } of citiesAndDistricts) {
  const letter = pinyin.charAt(0).toUpperCase();
  if (!letterRowIndexes.has(letter)) {
    letterRowIndexes.set(letter, cityRows.length);
    cityRows.push({ name: letter, isLetterHeading: true });
  }
  cityRows.push({ name });
}

const rowHeights = { letter: 40, name: 44 };
export const rowHeightOf = ({ isLetterHeading }: CityRow) =>
  isLetterHeading ? rowHeights.letter : rowHeights.name;

/** Returns the vertical offset of a row in the full list. */
export function rowOffsetOf(rowIndex: number): number {
  const headingCount = [...letterRowIndexes.values()].filter(index => index < rowIndex).length;
  return headingCount * rowHeights.letter + (rowIndex - headingCount) * rowHeights.name;
}

const cities = citiesAndDistricts.filter(({ isCity }) => isCity);

/** Returns the cities whose name, pinyin or pinyin initials start with `searchText`. */
export function findCities(searchText: string): CityRow[] {
  if (/^[\u4e00-\u9fa5]+$/.test(searchText)) return cities.filter(({ name }) => name.startsWith(searchText));
  if (!/^[a-z]+$/i.test(searchText)) return [];
  const letters = searchText.toLowerCase();
  return cities.filter(({ pinyin, initials }) => pinyin.startsWith(letters) || initials.startsWith(letters));
}
