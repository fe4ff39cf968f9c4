import type { ViewProps } from 'react-native';

/** The props shared by the native `QrCamera` and its `.web` variant. */
export interface QrCameraProps extends Pick<ViewProps, 'style'> {
  /** Called with the text of a scanned code. On Android, an unreadable code causes a call without text. */
  onScan(text?: string | null): void;
}
