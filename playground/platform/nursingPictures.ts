import { addressOf } from './drawing';

const looks = {
  red: ['#FAEAE9', '#B23A35'],
  blue: ['#E6F0FE', '#2563C0'],
  green: ['#E4F4EA', '#1E8052'],
  orange: ['#FEF1DD', '#A45B12'],
  purple: ['#F0EAFE', '#6D45C0'],
} as const;

/** Drawn in lines, on 24 by 24 points. */
const signs = {
  plaster: [
    'M4.2 14.1l9.9-9.9a4 4 0 0 1 5.7 5.7l-9.9 9.9a4 4 0 0 1-5.7-5.7',
    'M12 10v.01M14 12v.01M10 12v.01M12 14v.01',
  ],
  drip: ['M12 2v3M6 5h12v7a6 6 0 0 1-12 0zM6 10h12M12 18v1a3 3 0 0 0 6 0v-1'],
  syringe: [
    'M18 2l4 4M17 7l3-3M14 4l6 6M9 11l4 4M5 19l-3 3',
    'M19 9L8.7 19.3c-1 1-2.5 1-3.4 0l-.6-.6c-1-1-1-2.5 0-3.4L15 5',
  ],
  baby: ['M12 3a9 9 0 1 0 .1 0c2 1 1 4-1 3', 'M9 11v.01M15 11v.01M9 15q3 2.5 6 0'],
  drop: ['M12 2c-3 5-7 8-7 13a7 7 0 0 0 14 0c0-5-4-8-7-13', 'M9 15q0 3 3 3'],
  bed: ['M2 4v16M2 17h20v3M22 17v-4a4 4 0 0 0-4-4h-7v8', 'M6.5 10.5a2 2 0 1 0 .1 0'],
  walker: ['M13 2.5a1.5 1.5 0 1 0 .1 0', 'M7 13l1-4 4-1.5 3 4 4 1.5M12 8l-1 6 4 3 1 5M10.5 15l-1 4-3 3'],
  heart: ['M12 21l-8-8a5.5 5.5 0 0 1 8-7.5A5.5 5.5 0 0 1 20 13z', 'M5 12h4l1.5-3 3 6 1.5-3h4'],
} as const;

/** What a hospital shows for a kind of nursing. */
export function nursingPicture(sign: keyof typeof signs, look: keyof typeof looks): string {
  const [ground, line] = looks[look];
  const paths = signs[sign].map(path => `<path d="${path}"/>`).join('');
  return addressOf(`<svg xmlns="http://www.w3.org/2000/svg" width="156" height="156" viewBox="0 0 52 52">
<path fill="${ground}" d="M0 0h52v52H0z"/><g transform="translate(14 14)" fill="none" stroke="${line}"
stroke-width="2" stroke-linecap="round" stroke-linejoin="round">${paths}</g></svg>`);
}

/** What patients and nurses have photographed. */
export function paper(ground: string, line: string): string {
  return addressOf(`<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240" viewBox="0 0 96 96">
<path fill="${ground}" d="M0 0h96v96H0z"/><path fill="#fff" stroke="${line}" stroke-width="2" d="M26 16h32l14 14v50H26z"/>
<path stroke="${line}" stroke-width="3" d="M34 40h30M34 50h30M34 60h20"/></svg>`);
}
