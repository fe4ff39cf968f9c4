import ReactNativeBlobUtil from 'react-native-blob-util';
import { platform } from './platform';

const { fs } = ReactNativeBlobUtil;

// The app's own folder, which nobody has to permit it to use.
const pathOf = (name: string) => `${platform === 'ios' ? fs.dirs.DocumentDir : fs.dirs.SDCardDir}/${name}`;

export const fileAddress = (name: string) => `file://${pathOf(name)}`;

export const fileExists = (name: string): Promise<boolean> => fs.exists(pathOf(name)).catch(() => false);

export const removeFile = (name: string): Promise<void> => fs.unlink(pathOf(name)).catch(() => {});

/** Writes a file that came as base64 text. Rejects when it couldn't be written whole. */
export async function saveFile(name: string, base64: string): Promise<void> {
  try {
    await fs.writeFile(pathOf(name), base64, 'base64');
  } catch (failure) {
    await removeFile(name);
    throw failure;
  }
}
