import ReactNativeBlobUtil from 'react-native-blob-util';
import ImagePicker, { type Image } from 'react-native-image-crop-picker';
import { MAX_PHOTO_HEIGHT, MAX_PHOTO_WIDTH, type PhotoSettings } from './photoSettings';
import { deviceOS } from './platform';

const { fs } = ReactNativeBlobUtil;

// A photo is identified by its file URL. Its content stays on disk until needed, to save memory.

const pickerOptionsOf = ({ quality }: PhotoSettings) =>
  ({
    mediaType: 'photo',
    forceJpg: true,
    compressImageQuality: quality,
    compressImageMaxWidth: MAX_PHOTO_WIDTH,
    compressImageMaxHeight: MAX_PHOTO_HEIGHT,
    loadingLabelText: '正在处理图片',
  }) as const;

/** Opens the cropper, with the crop frame initially around the whole photo. */
async function cropPhoto({ path, data, width, height }: Image, settings: PhotoSettings): Promise<Image> {
  const savedPhoto = data && (await savePhoto(data)); // the cropper needs a file
  try {
    return await ImagePicker.openCropper({
      ...pickerOptionsOf(settings),
      path: savedPhoto ? pathOf(savedPhoto) : path,
      width,
      height,
      freeStyleCropEnabled: true,
      cropperCancelText: '取消',
      cropperChooseText: '完成',
    });
  } finally {
    if (savedPhoto) await deletePhoto(savedPhoto);
  }
}

const pathOf = (photo: string) => photo.replace('file://', '');

let createdPathCount = 0;
const createPhotoPath = () => `${fs.dirs.CacheDir}/photo-${Date.now()}-${++createdPathCount}.jpg`;

const filesIn = async (folder: string, pattern: RegExp) =>
  (await fs.ls(folder).catch(() => [])).filter(name => pattern.test(name)).map(name => `${folder}/${name}`);

/**
 * Matches the names of the image picker's files, so that `deletePickerFiles` doesn't delete other files that the host
 * keeps in the same folder.
 */
const PICKER_FILE_PATTERN = /^(image-)?[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}\d*\.jpg$/;

/** Deletes the picker's leftover files: camera originals, copies of chosen photos and uncropped versions. */
async function deletePickerFiles(): Promise<void> {
  if (deviceOS === 'ios') return ImagePicker.clean();
  const { PictureDir, CacheDir, SDCardDir } = fs.dirs;
  const leftovers = [
    ...(await filesIn(PictureDir, PICKER_FILE_PATTERN)),
    `${CacheDir}/react-native-image-crop-picker`,
    SDCardDir.replace(/files$/, 'cache/temp'),
  ];
  await Promise.all(leftovers.map(deletePhoto));
}

async function copyToCache({ path, data }: Image): Promise<string> {
  if (data) return savePhoto(data);
  const cachePath = createPhotoPath();
  await fs.cp(pathOf(path), cachePath);
  return `file://${cachePath}`;
}

/** Returns a photo's file name. Unlike the URL, the name stays valid when an iOS app update moves the app's folders. */
export const photoNameOf = (photo: string) => photo.slice(photo.lastIndexOf('/') + 1);
export const photoUrlOf = (name: string) => `file://${fs.dirs.CacheDir}/${name}`;

/**
 * Deletes the photos that were cached before this call, except those waiting to be uploaded: `namesToKeepJson` is JSON
 * text that contains their file names. Also deletes what the picker and web pages have left behind, because Android may
 * end the app while the user is taking a photo.
 */
export async function deleteCachedPhotos(namesToKeepJson = ''): Promise<void> {
  const now = Date.now();
  const photos = await filesIn(fs.dirs.CacheDir, /^photo-\d+-\d+\.jpg$/);
  const isLeftover = (name: string) => Number(name.split('-')[1]) < now && !namesToKeepJson.includes(name);
  await Promise.all(photos.filter(photo => isLeftover(photoNameOf(photo))).map(deletePhoto));
  await deletePickerFiles().catch(() => {});
  await deleteWebPagePhotos();
}

/**
 * Deletes the photos and videos that the user took for a form on an embedded web page. Android leaves these files in a
 * folder that other apps may read.
 */
export async function deleteWebPagePhotos(): Promise<void> {
  if (deviceOS === 'ios') return;
  await Promise.all((await filesIn(fs.dirs.SDCardDir, /^(image|video)-\d+\.(jpg|mp4)$/)).map(deletePhoto));
}

const CANCELLED_CODE = 'E_PICKER_CANCELLED';
const deniedCodes = ['E_NO_CAMERA_PERMISSION', 'E_NO_LIBRARY_PERMISSION'];

/**
 * Returns the URLs of the picked photos, with an empty string for each unreadable photo. If picking fails, returns:
 * - `[]` if the user cancelled.
 * - `undefined` if access to the camera or album was denied.
 * - `['']` for any other error.
 */
async function pickPhotos(
  pickerPromise: Promise<Image | Image[]>,
  settings: PhotoSettings,
): Promise<string[] | undefined> {
  try {
    const images = [await pickerPromise].flat();
    const [image] = images;
    const photos =
      settings.crop && images.length === 1 && (image?.path || image?.data)
        ? [await cropPhoto(image, settings)]
        : images;
    return await Promise.all(photos.map(photo => copyToCache(photo).catch(() => '')));
  } catch (error) {
    const { code = '' } = error as { code?: string };
    if (deniedCodes.includes(code)) return undefined;
    return code === CANCELLED_CODE ? [] : [''];
  } finally {
    await deletePickerFiles().catch(() => {});
  }
}

export const takePhoto = (settings: PhotoSettings) =>
  pickPhotos(ImagePicker.openCamera(pickerOptionsOf(settings)), settings);

export const choosePhotos = (maxCount: number, settings: PhotoSettings) =>
  pickPhotos(
    ImagePicker.openPicker({
      ...pickerOptionsOf(settings),
      multiple: true,
      maxFiles: maxCount,
      // On iOS, get the photos' content instead of files. The picker freezes the app if it can't write one of several
      // files, for example because a photo in iCloud can't be downloaded.
      writeTempFile: deviceOS !== 'ios',
      includeBase64: deviceOS === 'ios',
    }),
    settings,
  );

/** Reads a photo as base64 text. Rejects if the file no longer exists. */
export const readPhoto = (photoUrl: string): Promise<string> => fs.readFile(pathOf(photoUrl), 'base64');

/** Stores a base64 photo in the photo cache and returns its file URL. */
export async function savePhoto(base64: string): Promise<string> {
  const path = createPhotoPath();
  await fs.writeFile(path, base64.replace(/\s/g, ''), 'base64');
  return `file://${path}`;
}

/** Deletes a photo's file. Patients' photos must not remain on the phone. */
export const deletePhoto = (photo: string): Promise<void> => fs.unlink(pathOf(photo)).catch(() => {});
