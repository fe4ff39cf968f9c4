import type { ViewProps } from 'react-native';

/** What the device's camera has to do. */
export interface QrCameraProps extends Pick<ViewProps, 'style'> {
  read(text: string): void;
}
