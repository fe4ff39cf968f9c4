import { CameraRoll } from '@react-native-camera-roll/camera-roll';
import { fileUrlOf, removeFile, saveFile } from './files';

/** Saves a base64 picture to the phone's album, through a temporary file named `fileName`. Rejects if saving fails. */
export async function saveToAlbum(fileName: string, base64: string): Promise<void> {
  await saveFile(fileName, base64);
  await CameraRoll.saveAsset(fileUrlOf(fileName), { type: 'photo' }).finally(() => removeFile(fileName));
}
