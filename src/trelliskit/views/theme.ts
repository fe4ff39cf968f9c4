import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { deffines } from '../session';

export const colors = {
  page: '#F4F5F7',
  card: '#FFFFFF',
  text: '#1F2329',
  second: '#4A525C',
  third: '#5B6470',
  hint: '#8A9099',
  line: '#F0F1F3',
  border: '#D5D8DD',
  error: '#C8201D',
  warning: '#B45309',
  success: '#1B7F4B',
} as const;

type Rgb = [number, number, number];

const rgb = (color: string): Rgb => {
  const value = Number.parseInt(color.slice(1), 16) || 0;
  return [value >> 16, (value >> 8) & 255, value & 255];
};

const mix = (color: string, other: Rgb, share: number) =>
  `#${rgb(color)
    .map((part, i) => Math.round(part + ((other[i] ?? 0) - part) * share))
    .map(part => part.toString(16).padStart(2, '0'))
    .join('')}`;

/** Contrast with white, from 1 (none) to 21. */
const contrast = (color: string) => {
  const [r = 0, g = 0, b = 0] = rgb(color).map(part => {
    const share = part / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 1.05 / (0.2126 * r + 0.7152 * g + 0.0722 * b + 0.05);
};

/** The colour of text that can be read on another. */
export const textOn = (ground: string) => (contrast(ground) > 2.6 ? '#FFFFFF' : colors.text);

const darkenedTo = (color: string, wanted: number): string =>
  contrast(color) >= wanted ? color : darkenedTo(mix(color, [0, 0, 0], 0.06), wanted);

/** The edition's colours. Some are too light to be read, so text in them is a darker shade. */
export interface Palette {
  main: string;
  /** Text and icons on `main`. */
  onMain: string;
  /** `main` for text on white. */
  ink: string;
  /** A light ground for notices and chosen values. */
  tint: string;
  /** The header's title. */
  title: string;
}

const paletteOf = ({ mainColor, secondaryColor, TitleColor }: typeof deffines): Palette => ({
  main: mainColor,
  onMain: textOn(mainColor),
  ink: darkenedTo(mainColor, 4.5),
  tint: contrast(secondaryColor) < 1.2 ? secondaryColor : mix(mainColor, [255, 255, 255], 0.92),
  title: contrast(TitleColor) > 4.5 && TitleColor !== '#000000' ? TitleColor : colors.text,
});

/** A value made from the edition's colours, made again only when the edition changes. */
export function themed<T>(make: (palette: Palette) => T): () => T {
  let from: typeof deffines | undefined;
  let made: T;
  return () => {
    if (from !== deffines) {
      from = deffines;
      made = make(paletteOf(deffines));
    }
    return made;
  };
}

export const palette = themed(colours => colours);

/** Styles that use the edition's colours: `const look = themedStyles(...)`, then `look().name` while drawing. */
export const themedStyles = <S extends Record<string, ViewStyle | TextStyle | ImageStyle>>(
  make: (palette: Palette) => S,
) => themed(colours => StyleSheet.create(make(colours)));
