import { cityTable } from './cities.generated';

interface Place {
  name: string;
  /** The name in pinyin. */
  letters: string;
  /** The first pinyin letter of each character in the name. */
  initials: string;
  /** True for a city, false for a district. */
  isCity: boolean;
}

const places: Place[] = cityTable.split(' ').map(entry => {
  const [, district, letters = '', name = ''] = /^(-?)([a-z]+)(.+)$/i.exec(entry) ?? [];
  const initials = letters.replace(/[a-z]/g, '').toLowerCase();
  return { name, letters: letters.toLowerCase(), initials, isCity: !district };
});

export interface CityRow {
  name: string;
  isLetter?: boolean;
}

/** Rows for all cities and districts, grouped under a heading row for each initial letter. */
export const cityRows: CityRow[] = [];
/** The index of each letter's heading row. */
export const letterRows = new Map<string, number>();
for (const { name, letters } of places) {
  const letter = letters.charAt(0).toUpperCase();
  if (!letterRows.has(letter)) {
    letterRows.set(letter, cityRows.length);
    cityRows.push({ name: letter, isLetter: true });
  }
  cityRows.push({ name });
}

const heights = { letter: 40, name: 44 };
export const heightOf = ({ isLetter }: CityRow) => (isLetter ? heights.letter : heights.name);

/** Returns the vertical offset of a row in the full list. */
export function offsetOf(row: number): number {
  const letters = [...letterRows.values()].filter(index => index < row).length;
  return letters * heights.letter + (row - letters) * heights.name;
}

/** Returns the cities whose name, pinyin or pinyin initials start with `text`. */
export function findCities(text: string): CityRow[] {
  const letters = /^[a-z]+$/i.test(text) && text.toLowerCase();
  if (!letters && !/^[\u4e00-\u9fa5]+$/.test(text)) return [];
  return places.filter(
    ({ isCity, name, ...read }) =>
      isCity &&
      (letters
        ? read.letters.startsWith(letters) || read.initials.startsWith(letters)
        : name.startsWith(text)),
  );
}
