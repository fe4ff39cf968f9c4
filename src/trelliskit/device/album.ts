import { CameraRoll } from '@react-native-camera-roll/camera-roll';
import { fileUrlOf, removeFile, saveFile } from './files';

/**
 * Returns whether the picture was saved despite this error. On iOS, if the user has allowed the app only to add photos,
 * `saveAsset` saves the picture but can't read it back, and rejects with an error in the domain `RCTErrorDomain`. If iOS
 * couldn't save the picture, the error has another domain.
 */
const wasSavedDespite = ({ code, domain }: { code?: string; domain?: string }) =>
  code === 'E_UNABLE_TO_SAVE' && domain === 'RCTErrorDomain';

/** Saves a base64 picture to the phone's album, through a temporary file named `fileName`. Rejects if saving fails. */
export async function saveToAlbum(fileName: string, base64: string): Promise<void> {
  await saveFile(fileName, base64);
  try {
    await CameraRoll.saveAsset(fileUrlOf(fileName), { type: 'photo' });
  } catch (error) {
    if (!wasSavedDespite(Object(error))) throw error;
  } finally {
    await removeFile(fileName);
  }
}
