import { Dimensions } from 'react-native';
import ReactNativeBlobUtil from 'react-native-blob-util';
import ImagePicker, { type Image } from 'react-native-image-crop-picker';
import { LONGEST_SIDE, type PhotoSettings } from './photoSettings';

// A photo is known by its address on the phone; its content is read when it is sent, one at a time.

const rules = ({ quality }: PhotoSettings) =>
  ({
    mediaType: 'photo',
    forceJpg: true,
    compressImageQuality: quality,
    compressImageMaxWidth: LONGEST_SIDE,
    compressImageMaxHeight: LONGEST_SIDE,
    loadingLabelText: '正在处理图片',
  }) as const;

/** The frame starts as large as the screen, so that a screenshot stays whole. */
function cut(path: string, settings: PhotoSettings): Promise<Image> {
  const { width, height } = Dimensions.get('window');
  return ImagePicker.openCropper({
    ...rules(settings),
    path,
    width: Math.round((LONGEST_SIDE * width) / height),
    height: LONGEST_SIDE,
    freeStyleCropEnabled: true,
    cropperCancelText: '取消',
    cropperChooseText: '完成',
  });
}

const refusals = ['E_NO_CAMERA_PERMISSION', 'E_NO_LIBRARY_PERMISSION'];

/** None when the user has left it; nothing when the app may not use the camera or the album. */
async function photosOf(
  work: Promise<Image | Image[]>,
  settings: PhotoSettings,
): Promise<string[] | undefined> {
  try {
    const taken = [await work].flat();
    const [only] = taken;
    const photos = settings.crop && taken.length === 1 && only ? [await cut(only.path, settings)] : taken;
    return photos.map(({ path }) => (path.startsWith('/') ? `file://${path}` : path));
  } catch (failure) {
    return refusals.includes((failure as { code?: string }).code ?? '') ? undefined : [];
  }
}

export const takePhoto = (settings: PhotoSettings) =>
  photosOf(ImagePicker.openCamera(rules(settings)), settings);

export const choosePhotos = (most: number, settings: PhotoSettings) =>
  photosOf(ImagePicker.openPicker({ ...rules(settings), multiple: true, maxFiles: most }), settings);

const { fs } = ReactNativeBlobUtil;
const pathOf = (photo: string) => photo.replace('file://', '');

/** A photo's content as base64 text. Rejects when it is gone. */
export const readPhoto = (photo: string): Promise<string> => fs.readFile(pathOf(photo), 'base64');

let kept = 0;

/** Puts a photo that came as base64 text with the others. */
export async function keepPhoto(base64: string): Promise<string> {
  const path = `${fs.dirs.CacheDir}/photo-${Date.now()}-${++kept}.jpg`;
  await fs.writeFile(path, base64.replace(/\s/g, ''), 'base64');
  return `file://${path}`;
}

/** Photos of patients don't stay on the phone. */
export const forgetPhoto = (photo: string): Promise<void> => fs.unlink(pathOf(photo)).catch(() => {});
