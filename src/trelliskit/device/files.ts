import ReactNativeBlobUtil from 'react-native-blob-util';

const { fs } = ReactNativeBlobUtil;

// Within the app's own folder, which no other app can read.
const folder = () => `${fs.dirs.DocumentDir}/saved`;
const pathOf = (name: string) => `${folder()}/${name}`;

export const fileAddress = (name: string) => `file://${pathOf(name)}`;

export const fileExists = (name: string): Promise<boolean> => fs.exists(pathOf(name)).catch(() => false);

export const removeFile = (name: string): Promise<void> => fs.unlink(pathOf(name)).catch(() => {});

/**
 * Removes all that patients have saved. A card or a member doesn't tell which hospital numbers its files are under;
 * what belongs to others can be downloaded again.
 */
export const forgetFiles = (): Promise<void> => fs.unlink(folder()).catch(() => {});

/**
 * Writes a file that came as base64 text. Rejects when it couldn't be written whole. It gets its name last, so that
 * half a file, left when the app is closed, never counts as saved.
 */
export async function saveFile(name: string, base64: string): Promise<void> {
  const begun = `${name}.part`;
  try {
    await fs.writeFile(pathOf(begun), base64, 'base64');
    await removeFile(name); // iOS moves nothing over another file
    await fs.mv(pathOf(begun), pathOf(name));
  } catch (failure) {
    await removeFile(begun);
    throw failure;
  }
}
