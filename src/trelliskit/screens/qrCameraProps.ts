import type { ViewProps } from 'react-native';

/** The props shared by the native `QrCamera` and its `.web` variant. */
export interface QrCameraProps extends Pick<ViewProps, 'style'> {
  /** Receives a scanned code's text. Android cameras also call it, with no text, for unreadable codes. */
  read(text?: string | null): void;
}
