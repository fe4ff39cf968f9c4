import { lazyScreens } from '../screens/lazy';

export interface PictureParams {
  /** The pictures' URLs. Each URL points to a photo on the phone or to a picture on the platform. */
  pictures: readonly string[];
  /** The index of the picture shown first. */
  at?: number;
}

declare module '../screens/navigation' {
  // The picture viewer is registered under several route names, all with the same parameters.
  interface Screens {
    PreviewPicturePage: PictureParams;
    PreviewPicture_VEKOR: PictureParams;
    PreviewPicture: PictureParams;
    PriviewUrl: PictureParams;
  }
}

/**
 * The full-screen picture viewer. A service adds the viewer to its `routes` under one or more of the route names above,
 * for example `PreviewPicturePage: picturePage`.
 */
export const picturePage = lazyScreens(() => import('./PicturePage'))('PicturePage');
