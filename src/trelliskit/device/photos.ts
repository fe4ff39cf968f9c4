import ReactNativeBlobUtil from 'react-native-blob-util';
import ImagePicker, { type Image } from 'react-native-image-crop-picker';
import { HIGHEST, type PhotoSettings, WIDEST } from './photoSettings';
import { platform } from './platform';

const { fs } = ReactNativeBlobUtil;

// A photo is identified by its file URL. Its content stays on disk until needed, to save memory.

const rules = ({ quality }: PhotoSettings) =>
  ({
    mediaType: 'photo',
    forceJpg: true,
    compressImageQuality: quality,
    compressImageMaxWidth: WIDEST,
    compressImageMaxHeight: HIGHEST,
    loadingLabelText: '正在处理图片',
  }) as const;

/** Opens the cropper, with the crop frame initially around the whole photo. */
const cut = ({ path, width, height }: Image, settings: PhotoSettings): Promise<Image> =>
  ImagePicker.openCropper({
    ...rules(settings),
    path,
    width,
    height,
    freeStyleCropEnabled: true,
    cropperCancelText: '取消',
    cropperChooseText: '完成',
  });

const pathOf = (photo: string) => photo.replace('file://', '');

let kept = 0;
const newPath = () => `${fs.dirs.CacheDir}/photo-${Date.now()}-${++kept}.jpg`;

const filesIn = async (folder: string, names: RegExp) =>
  (await fs.ls(folder).catch(() => [])).filter(name => names.test(name)).map(name => `${folder}/${name}`);

/**
 * Matches the names of the image picker's files, so that `clearPicker` doesn't delete other files that the host keeps
 * in the same folder.
 */
const BY_PICKER = /^(image-)?[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}\d*\.jpg$/;

/** Deletes the picker's leftover files: camera originals, copies of chosen photos and uncropped versions. */
async function clearPicker(): Promise<void> {
  if (platform === 'ios') return ImagePicker.clean();
  const { PictureDir, CacheDir, SDCardDir } = fs.dirs;
  const left = [
    ...(await filesIn(PictureDir, BY_PICKER)),
    `${CacheDir}/react-native-image-crop-picker`,
    SDCardDir.replace(/files$/, 'cache/temp'),
  ];
  await Promise.all(left.map(forgetPhoto));
}

async function takeOver({ path }: Image): Promise<string> {
  const own = newPath();
  await fs.cp(pathOf(path), own);
  return `file://${own}`;
}

/** Returns a photo's file name. Unlike the URL, the name stays valid when an iOS app update moves the app's folders. */
export const nameOfPhoto = (photo: string) => photo.slice(photo.lastIndexOf('/') + 1);
export const photoNamed = (name: string) => `file://${fs.dirs.CacheDir}/${name}`;

/**
 * Deletes the photos that are already in the cache, except those waiting to be uploaded. `notes` is JSON text that
 * contains the file names of the photos to keep.
 */
export async function forgetPhotos(notes = ''): Promise<void> {
  const now = Date.now();
  const photos = await filesIn(fs.dirs.CacheDir, /^photo-\d+-\d+\.jpg$/);
  const isLeft = (name: string) => Number(name.split('-')[1]) < now && !notes.includes(name);
  await Promise.all(photos.filter(photo => isLeft(nameOfPhoto(photo))).map(forgetPhoto));
}

/**
 * Deletes the photos and videos that the user took for a form on an embedded web page. Android leaves these files in a
 * folder that other apps may read.
 */
export async function forgetPagePhotos(): Promise<void> {
  if (platform === 'ios') return;
  await Promise.all((await filesIn(fs.dirs.SDCardDir, /^(image|video)-\d+\.(jpg|mp4)$/)).map(forgetPhoto));
}

const LEFT = 'E_PICKER_CANCELLED';
const refusals = ['E_NO_CAMERA_PERMISSION', 'E_NO_LIBRARY_PERMISSION'];

/**
 * Returns the URLs of the picked photos, with an empty string for each unreadable photo. If picking fails, returns:
 * - `[]` if the user cancelled.
 * - `undefined` if access to the camera or album was denied.
 * - `['']` for any other error.
 */
async function photosOf(
  work: Promise<Image | Image[]>,
  settings: PhotoSettings,
): Promise<string[] | undefined> {
  try {
    const taken = [await work].flat();
    const [only] = taken;
    const photos = settings.crop && taken.length === 1 && only ? [await cut(only, settings)] : taken;
    return await Promise.all(photos.map(photo => takeOver(photo).catch(() => '')));
  } catch (failure) {
    const { code = '' } = failure as { code?: string };
    if (refusals.includes(code)) return undefined;
    return code === LEFT ? [] : [''];
  } finally {
    await clearPicker().catch(() => {});
  }
}

export const takePhoto = (settings: PhotoSettings) =>
  photosOf(ImagePicker.openCamera(rules(settings)), settings);

export const choosePhotos = (most: number, settings: PhotoSettings) =>
  photosOf(ImagePicker.openPicker({ ...rules(settings), multiple: true, maxFiles: most }), settings);

/** Reads a photo as base64 text. Rejects if the file no longer exists. */
export const readPhoto = (photo: string): Promise<string> => fs.readFile(pathOf(photo), 'base64');

/** Stores a base64 photo in the photo cache and returns its file URL. */
export async function keepPhoto(base64: string): Promise<string> {
  const path = newPath();
  await fs.writeFile(path, base64.replace(/\s/g, ''), 'base64');
  return `file://${path}`;
}

/** Deletes a photo's file. Patients' photos must not remain on the phone. */
export const forgetPhoto = (photo: string): Promise<void> => fs.unlink(pathOf(photo)).catch(() => {});
