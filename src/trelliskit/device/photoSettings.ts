export interface PhotoSettings {
  /** The JPEG quality, from 0 to 1. */
  quality: number;
  /** Lets the user crop the photo if exactly one photo was taken or chosen. Cropping is not available in a browser. */
  crop?: boolean;
}

/**
 * The maximum width and height of a photo, in pixels. The width limit is enough to keep a printed report legible. The
 * height limit is large so that a long screenshot of several pages keeps its resolution.
 */
export const MAX_PHOTO_WIDTH = 2000;
export const MAX_PHOTO_HEIGHT = 16000;
