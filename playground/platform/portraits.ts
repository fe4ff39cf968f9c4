import { svgDataUrl } from './drawing';

const colorPairs = [
  ['#DCE6F8', '#9DB4DF'],
  ['#F8DFE0', '#DDA0A4'],
  ['#D5EDE6', '#86C0AE'],
  ['#F6E9D3', '#DAB679'],
] as const;

/** Returns a placeholder portrait to use in place of a doctor's photo. */
export function portrait(index: number): string {
  const [backgroundColor, personColor] = colorPairs[index % colorPairs.length] ?? colorPairs[0];
  return svgDataUrl(`<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 48 48">
<path fill="${backgroundColor}" d="M0 0h48v48H0z"/><circle cx="24" cy="18" r="8" fill="${personColor}"/>
<path fill="${personColor}" d="M8 48c0-11 6-17 16-17s16 6 16 17z"/><path fill="#fff" d="M18 31.5l6 9 6-9-6 2z"/></svg>`);
}
