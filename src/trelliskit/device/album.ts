import { CameraRoll } from '@react-native-camera-roll/camera-roll';
import { fileUrlOf, removeFile, saveFile } from './files';

/**
 * Whether an error from the album means that the picture was saved, but can't be read back. This happens on iOS if the
 * user has allowed the app only to add photos. A failure to save has an error domain of the system instead.
 */
const isOnlyUnreadable = ({ code, domain }: { code?: string; domain?: string }) =>
  code === 'E_UNABLE_TO_SAVE' && domain === 'RCTErrorDomain';

/** Saves a base64 picture to the phone's album, through a temporary file named `fileName`. Rejects if saving fails. */
export async function saveToAlbum(fileName: string, base64: string): Promise<void> {
  await saveFile(fileName, base64);
  try {
    await CameraRoll.saveAsset(fileUrlOf(fileName), { type: 'photo' });
  } catch (error) {
    if (!isOnlyUnreadable(Object(error))) throw error;
  } finally {
    await removeFile(fileName);
  }
}
