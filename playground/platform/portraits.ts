import { addressOf } from './drawing';

const looks = [
  ['#DCE6F8', '#9DB4DF'],
  ['#F8DFE0', '#DDA0A4'],
  ['#D5EDE6', '#86C0AE'],
  ['#F6E9D3', '#DAB679'],
] as const;

/** Returns a placeholder portrait to use in place of a doctor's photo. */
export function portrait(index: number): string {
  const [ground, person] = looks[index % looks.length] ?? looks[0];
  return addressOf(`<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 48 48">
<path fill="${ground}" d="M0 0h48v48H0z"/><circle cx="24" cy="18" r="8" fill="${person}"/>
<path fill="${person}" d="M8 48c0-11 6-17 16-17s16 6 16 17z"/><path fill="#fff" d="M18 31.5l6 9 6-9-6 2z"/></svg>`);
}
