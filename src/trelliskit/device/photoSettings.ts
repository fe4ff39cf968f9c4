export interface PhotoSettings {
  /** How sharp photos stay, from 0 to 1. */
  quality: number;
  /** One that comes alone can be cut to a part of it (iOS). */
  crop?: boolean;
}

/** Of a photo's longer side, in pixels: enough to read a printed report, and a fifth of what phones take. */
export const LONGEST_SIDE = 2000;
