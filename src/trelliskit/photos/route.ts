import { screensOf } from '../screens/lazy';

export interface Pictures {
  /** Addresses of photos, or of pictures on the platform. */
  pictures: readonly string[];
  /** The one to begin with. */
  at?: number;
}

declare module '../screens/navigation' {
  // Services know the one screen by names of their own.
  interface Screens {
    PreviewPicturePage: Pictures;
    PreviewPicture_VEKOR: Pictures;
    PreviewPicture: Pictures;
    PriviewUrl: Pictures;
  }
}

/** The screen that shows pictures in full: `routes: { ..., PreviewPicturePage: picturePage }`. */
export const picturePage = screensOf(() => import('./PicturePage'))('PicturePage');
