import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { useService } from '../service';
import type { Theme } from '../service/editions';

export const colors = {
  page: '#F4F5F7',
  card: '#FFFFFF',
  text: '#1F2329',
  secondaryText: '#4A525C',
  tertiaryText: '#5B6470',
  hint: '#666D77',
  /** The colour of arrows and other minor icons and marks. */
  arrow: '#9CA2AA',
  line: '#F0F1F3',
  border: '#D5D8DD',
  error: '#C8201D',
  warning: '#A84A06',
  success: '#177245',
} as const;

type Rgb = [number, number, number];
const WHITE: Rgb = [255, 255, 255];
const BLACK: Rgb = [0, 0, 0];

const parseRgb = (color: string): Rgb => {
  const value = Number.parseInt(color.slice(1), 16) || 0;
  return [value >> 16, (value >> 8) & 255, value & 255];
};

const toHexColor = (channels: readonly number[]) =>
  `#${channels.map(channel => Math.round(channel).toString(16).padStart(2, '0')).join('')}`;

const mixColors = (color: string, otherColor: Rgb, ratio: number) =>
  toHexColor(parseRgb(color).map((channel, i) => channel + ((otherColor[i] ?? 0) - channel) * ratio));

/** Returns a colour's relative luminance, from 0 (black) to 1 (white). */
const luminanceOf = (color: string) => {
  const [r = 0, g = 0, b = 0] = parseRgb(color).map(channel => {
    const value = channel / 255;
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * r + 0.7152 * g + 0.0722 * b;
};

/** Returns the contrast ratio between a darker and a lighter colour, from 1 (no contrast) to 21. */
const contrastRatioOf = (dark: string, light = '#FFFFFF') =>
  (luminanceOf(light) + 0.05) / (luminanceOf(dark) + 0.05);

/** The minimum contrast ratio for accessible text. */
const MIN_CONTRAST = 4.5;

/** Returns white if white text has enough contrast on `background`, otherwise the dark text colour. */
export const textColorOn = (background: string) =>
  contrastRatioOf(background) >= MIN_CONTRAST ? '#FFFFFF' : colors.text;

/**
 * Returns a function that darkens a colour by one step. Mixing with black would make a light main colour greyer, so a
 * light colour is darkened by reducing its channels equally.
 */
const darkenerFor = (mainColor: string) => {
  const channels = parseRgb(mainColor);
  const isLight = Math.max(...channels) + Math.min(...channels) > 255;
  return (color: string) => {
    if (!isLight) return mixColors(color, BLACK, 0.06);
    return toHexColor(parseRgb(color).map(channel => Math.max(0, channel - 2)));
  };
};

const readableColorOn = (background: string, color: string, darken: (color: string) => string): string =>
  contrastRatioOf(color, background) >= MIN_CONTRAST
    ? color
    : readableColorOn(background, darken(color), darken);

/** The edition's colours. */
export interface Palette {
  /** The edition's unmodified main colour, for small decorations. Use `primary` for text. */
  brand: string;
  /**
   * The main colour, darkened if needed for contrast. Use it for text on light backgrounds, or as the background of
   * white text.
   */
  primary: string;
  /** A light background for notices and selected values. */
  tint: string;
  /** A pale background (10% main colour, 90% white), used for example behind the user's feedback messages. */
  paleTint: string;
  /** The colour of labels on a `primary` background. */
  labelColorOnPrimary: string;
  headerTitleColor: string;
}

/** Returns the index of a colour's strongest channel: 0 for red, 1 for green, 2 for blue. */
const strongestChannelOf = (color: string) => {
  const channels = parseRgb(color);
  return channels.indexOf(Math.max(...channels));
};

const paletteOf = ({ mainColor, secondaryColor, TitleColor }: Theme): Palette => {
  // `tint` is the secondary colour if that colour is a very light version of the main colour. Otherwise, `tint` is the
  // main colour mixed with white.
  const isSecondaryColorTint =
    contrastRatioOf(secondaryColor) < 1.2 &&
    strongestChannelOf(secondaryColor) === strongestChannelOf(mainColor);
  const tint = isSecondaryColorTint ? secondaryColor : mixColors(mainColor, WHITE, 0.92);
  const paleTint = mixColors(mainColor, WHITE, 0.9);
  const darken = darkenerFor(mainColor);
  const primary = [tint, colors.page, paleTint].reduce(
    (color, background) => readableColorOn(background, color, darken),
    mainColor,
  );
  const paleColor = mixColors(primary, WHITE, 0.78);
  return {
    brand: mainColor,
    primary,
    tint,
    paleTint,
    labelColorOnPrimary: contrastRatioOf(primary, paleColor) > MIN_CONTRAST ? paleColor : '#FFFFFF',
    headerTitleColor:
      contrastRatioOf(TitleColor) > MIN_CONTRAST && TitleColor !== '#000000' ? TitleColor : colors.text,
  };
};

/** Creates a hook that returns a value derived from the current service's palette. The value is cached per theme. */
function createPaletteHook<T>(create: (palette: Palette) => T): () => T {
  const cache = new WeakMap<Theme, T>();
  // biome-ignore lint/correctness/noComponentHookFactories: each hook is created once, at module level
  return function useThemed() {
    const { theme } = useService();
    const value = cache.get(theme) ?? create(paletteOf(theme));
    cache.set(theme, value);
    return value;
  };
}

export const usePalette = createPaletteHook(palette => palette);

/**
 * Creates a hook that returns styles in the edition's colours.
 * At module level: `const useCardStyles = themedStyles(({ primary }) => ({ ... }))`.
 * In the component: `const themed = useCardStyles()`.
 */
export const themedStyles = <S extends Record<string, ViewStyle | TextStyle | ImageStyle>>(
  create: (palette: Palette) => S,
) => createPaletteHook(palette => StyleSheet.create(create(palette)));
