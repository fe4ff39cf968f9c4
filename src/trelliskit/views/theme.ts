import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { useService } from '../service';
import type { Theme } from '../service/editions';

export const colors = {
  page: '#F4F5F7',
  card: '#FFFFFF',
  text: '#1F2329',
  second: '#4A525C',
  third: '#5B6470',
  hint: '#666D77',
  /** Of what only points the way, beside words that say it. */
  arrow: '#9CA2AA',
  line: '#F0F1F3',
  border: '#D5D8DD',
  error: '#C8201D',
  warning: '#A84A06',
  success: '#177245',
} as const;

type Rgb = [number, number, number];
const WHITE: Rgb = [255, 255, 255];

const rgb = (color: string): Rgb => {
  const value = Number.parseInt(color.slice(1), 16) || 0;
  return [value >> 16, (value >> 8) & 255, value & 255];
};

const mix = (color: string, other: Rgb, share: number) =>
  `#${rgb(color)
    .map((part, i) => Math.round(part + ((other[i] ?? 0) - part) * share))
    .map(part => part.toString(16).padStart(2, '0'))
    .join('')}`;

/** From 0 for black to 1 for white, as the eye sees it. */
const lightness = (color: string) => {
  const [r = 0, g = 0, b = 0] = rgb(color).map(part => {
    const share = part / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
};

/** Contrast of a darker colour with a lighter one, from 1 (none) to 21. */
const contrast = (dark: string, light = '#FFFFFF') => (lightness(light) + 0.05) / (lightness(dark) + 0.05);

/** What text needs to be read by everybody. */
const READABLE = 4.5;

/** The colour of text that can be read on another. */
export const textOn = (background: string) => (contrast(background) >= READABLE ? '#FFFFFF' : colors.text);

const readableOn = (light: string, color: string): string =>
  contrast(color, light) >= READABLE ? color : readableOn(light, mix(color, [0, 0, 0], 0.06));

/** The edition's colours. */
export interface Palette {
  /** The edition's own as it is, for small marks; what has to be read has `ink`. */
  main: string;
  /** The edition's own, or a shade of it that is dark enough for text on light grounds and for grounds of white text. */
  ink: string;
  /** A light ground for notices and chosen values. */
  tint: string;
  /** A ground that stands out from the page as well, as for the user's own words. */
  wash: string;
  /** Labels on a ground of `ink`. */
  onInk: string;
  /** The header's title. */
  title: string;
}

/** Which of red, green and blue a colour has most of. */
const strongest = (color: string) => {
  const parts = rgb(color);
  return parts.indexOf(Math.max(...parts));
};

const paletteOf = ({ mainColor, secondaryColor, TitleColor }: Theme): Palette => {
  // Some editions have none of their own, or one that belongs to another colour.
  const isTint = contrast(secondaryColor) < 1.2 && strongest(secondaryColor) === strongest(mainColor);
  const tint = isTint ? secondaryColor : mix(mainColor, WHITE, 0.92);
  const wash = mix(mainColor, WHITE, 0.9);
  const ink = [tint, colors.page, wash].reduce((color, ground) => readableOn(ground, color), mainColor);
  const quiet = mix(ink, WHITE, 0.78);
  return {
    main: mainColor,
    ink,
    tint,
    wash,
    onInk: contrast(ink, quiet) > READABLE ? quiet : '#FFFFFF',
    title: contrast(TitleColor) > READABLE && TitleColor !== '#000000' ? TitleColor : colors.text,
  };
};

/** A value made from the colours of the service that a component stands in; made once for each service. */
function themed<T>(make: (palette: Palette) => T): () => T {
  const made = new WeakMap<Theme, T>();
  // biome-ignore lint/correctness/noComponentHookFactories: made once, with the styles that it gives
  return function useThemed() {
    const { theme } = useService();
    const known = made.get(theme) ?? make(paletteOf(theme));
    made.set(theme, known);
    return known;
  };
}

export const usePalette = themed(palette => palette);

/**
 * Styles that use the edition's colours: `const useCardStyles = themedStyles(({ ink }) => ({ ... }))`, then
 * `const themed = useCardStyles()` in the component.
 */
export const themedStyles = <S extends Record<string, ViewStyle | TextStyle | ImageStyle>>(
  make: (palette: Palette) => S,
) => themed(palette => StyleSheet.create(make(palette)));
