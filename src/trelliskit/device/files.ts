import ReactNativeBlobUtil from 'react-native-blob-util';

const { fs } = ReactNativeBlobUtil;

// Files are saved inside the app's private folder, which no other app can read.
const getFolderPath = () => `${fs.dirs.DocumentDir}/saved`;
const pathOf = (name: string) => `${getFolderPath()}/${name}`;

export const fileUrlOf = (name: string) => `file://${pathOf(name)}`;

export const fileExists = (name: string): Promise<boolean> => fs.exists(pathOf(name)).catch(() => false);

export const removeFile = (name: string): Promise<void> => fs.unlink(pathOf(name)).catch(() => {});

/**
 * Deletes all saved files. The app doesn't record who each file belongs to, so call this even when just one family
 * member or hospital card is removed. The user can download the files again.
 */
export const deleteAllFiles = (): Promise<void> => fs.unlink(getFolderPath()).catch(() => {});

/**
 * Writes base64 content to a file, and rejects if writing fails. The content goes to a ".part" file that is then
 * renamed, so an interrupted write never leaves a partial file under the final name.
 */
export async function saveFile(name: string, base64: string): Promise<void> {
  const partialName = `${name}.part`;
  try {
    await fs.writeFile(pathOf(partialName), base64.replace(/\s/g, ''), 'base64'); // iOS rejects line breaks
    await removeFile(name); // on iOS, a move fails if the target file exists
    await fs.mv(pathOf(partialName), pathOf(name));
  } catch (error) {
    await removeFile(partialName);
    throw error;
  }
}
