import type { ViewProps } from 'react-native';

/** What the device's camera has to do. */
export interface QrCameraProps extends Pick<ViewProps, 'style'> {
  /** Android cameras also tell of codes that they can't read. */
  read(text?: string | null): void;
}
