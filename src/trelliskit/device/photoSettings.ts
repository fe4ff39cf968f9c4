export interface PhotoSettings {
  /** How sharp photos stay, from 0 to 1. */
  quality: number;
  /** One that comes alone can be cut to a part of it (iOS). */
  crop?: boolean;
}

/**
 * As large as photos go, in pixels: so wide that a printed report can be read. Screenshots of many pages are narrow, and
 * stay as sharp as they are.
 */
export const WIDEST = 2000;
export const HIGHEST = 16000;
