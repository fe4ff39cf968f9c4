import { CameraRoll } from '@react-native-camera-roll/camera-roll';
import { fileAddress, removeFile, saveFile } from './files';

/**
 * Puts a picture that came as base64 text into the phone's album, by a file of this name that doesn't stay. Rejects
 * when it can't.
 */
export async function saveToAlbum(file: string, base64: string): Promise<void> {
  await saveFile(file, base64);
  await CameraRoll.saveAsset(fileAddress(file), { type: 'photo' }).finally(() => removeFile(file));
}
