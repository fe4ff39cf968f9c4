import { CameraRoll } from '@react-native-camera-roll/camera-roll';
import { fileUrl, removeFile, saveFile } from './files';

/** Saves a base64 picture to the phone's album, through a temporary file named `file`. Rejects if saving fails. */
export async function saveToAlbum(file: string, base64: string): Promise<void> {
  await saveFile(file, base64);
  await CameraRoll.saveAsset(fileUrl(file), { type: 'photo' }).finally(() => removeFile(file));
}
