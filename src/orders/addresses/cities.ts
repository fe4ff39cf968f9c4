import { cityTable } from './cities.generated';

interface Place {
  name: string;
  /** How it is read, in Latin letters. */
  letters: string;
  /** The first letters of its characters. */
  initials: string;
  /** A whole city, not one of its districts. */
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

/** Every city and district, each letter's below its letter. */
export const cityRows: CityRow[] = [];
/** At which row each letter begins. */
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

/** How far down a row of the whole list stands. */
export function offsetOf(row: number): number {
  const letters = [...letterRows.values()].filter(at => at < row).length;
  return letters * heights.letter + (row - letters) * heights.name;
}

/** Cities whose name, letters or initials begin with the text. */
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
