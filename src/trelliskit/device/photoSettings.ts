export interface PhotoSettings {
  /** The JPEG quality, from 0 to 1. */
  quality: number;
  /** Lets the user crop the photo when only one was taken or chosen (not in a browser). */
  crop?: boolean;
}

/**
 * The maximum photo width and height in pixels. The width keeps a printed report legible. The height is large so that a
 * long screenshot of several pages keeps its resolution.
 */
export const WIDEST = 2000;
export const HIGHEST = 16000;
