import { useState } from 'react';
import { ensurePermission } from '../device/permissions';
import type { PhotoSettings } from '../device/photoSettings';
import { choosePhotos, deletePhoto, savePhoto, takePhoto } from '../device/photos';
import { deviceOS } from '../device/platform';
import { useHostEvent } from '../host/useHostEvent';
import { pickAction } from '../overlay/actions';
import { explainPermission, showPermissionHelp } from '../overlay/permission';
import { fieldsOf, textOf } from '../rules/json';
import { success } from '../rules/result';
import { type Service, useService } from '../service';
import { useSubmit } from '../service/hooks';

export type PhotoSource = 'camera' | 'album';

/**
 * Prompts the user to choose the camera or the album. Resolves to `undefined` if the user cancels. `albumLabel` is a
 * custom label for the album option. A prompt with a custom label has no title.
 */
export async function askPhotoSource(
  service: Service,
  albumLabel?: string,
): Promise<PhotoSource | undefined> {
  const title = albumLabel ? undefined : '请选择图片来源';
  const action = await pickAction(service, ['拍照', albumLabel ?? '相册图片'], { title, mustAnswer: true });
  if (!action) return undefined;
  return action === '拍照' ? 'camera' : 'album';
}

/** Removes unreadable photos (empty strings) from the list, and shows a toast if there were any. */
function withoutUnreadable({ toast }: Service, photos: readonly string[]): string[] {
  const readablePhotos = photos.filter(Boolean);
  const unreadableCount = photos.length - readablePhotos.length;
  if (unreadableCount) toast(`${readablePhotos.length ? `有${unreadableCount}张` : ''}图片处理失败，请重试`);
  return readablePhotos;
}

/**
 * Gets scaled-down photos from the camera or the album and returns their URLs. Returns an empty array if the user
 * cancels, denies access or stops waiting.
 */
export async function getPhotos(
  { service, busy }: Service,
  source: PhotoSource,
  max = 1,
  { quality = 0.4, crop }: Partial<PhotoSettings> = {},
): Promise<string[]> {
  const settings = { quality, crop };
  const pickedPhotos = source === 'camera' ? takePhoto(settings) : choosePhotos(max, settings);
  // Let the user stop waiting, because the picker may never respond. On iOS, this happens when the user limits the app's
  // access to the album and then swipes away the list of photos.
  const result = await busy(pickedPhotos.then(success), '正在处理图片');
  if (!result.ok) {
    pickedPhotos.then(latePhotos => latePhotos?.forEach(deletePhoto));
    return [];
  }
  if (!result.data) await showPermissionHelp(service);
  return withoutUnreadable(service, result.data ?? []);
}

export interface AddPhotosOptions extends Partial<PhotoSettings> {
  /**
   * The kind of form that the photos are for.
   * - "records": a medical record form, which uses the host's camera instead of `getPhotos`.
   * - "feedback": a feedback form. On Android, this form uses the host's camera and album instead of `getPhotos`.
   */
  formKind?: 'records' | 'feedback';
}

/**
 * Identifies the form that last requested photos. Every mounted form receives the host's photo events, but only the
 * form identified here accepts the photos.
 */
let requestingFormKey: object | undefined;

/**
 * Returns a function that lets the user take or choose photos. The `onPhotos` callback receives the photos' URLs. For
 * example, after `const add = useAddPhotos(onPhotos)`, `add(3)` requests up to three photos.
 */
export function useAddPhotos(
  onPhotos: (photos: string[]) => void,
  { formKind, ...settings }: AddPhotosOptions = {},
) {
  const { service, host, busy } = useService();
  const addHostPhotos = async <T>(hostPhotos: readonly T[], readContent: (hostPhoto: T) => string) => {
    const photos = withoutUnreadable(service, await busy(() => savePhotos(hostPhotos, readContent)));
    if (photos.length) onPhotos(photos);
  };
  const [formKey] = useState(() => ({}));
  useHostEvent('RntakePicture', photo => {
    if (formKind === 'feedback' && requestingFormKey === formKey) addHostPhotos([photo], String);
  });
  useHostEvent('sendImgsToRN', hostPhotos => {
    if (formKind === 'records' && requestingFormKey === formKey)
      addHostPhotos(hostPhotos, hostPhoto => readHostPhoto(service, hostPhoto));
  });

  return useSubmit(async (max: number) => {
    const source = await askPhotoSource(service, formKind && '从手机相册选择');
    if (!source || (formKind === 'records' && !(await explainPermission(service, source)))) return;
    requestingFormKey = formKey;
    // Despite their names, `NativeChoosePicture` opens the camera, and `NativeCamera` the album.
    if (formKind === 'feedback' && deviceOS === 'android')
      return host.send(source === 'camera' ? 'NativeChoosePicture' : 'NativeCamera', '');
    if (formKind === 'records' && source === 'camera') return openHostCamera(service);
    // On Android 8 to 10, the photo picker asks only for write access. Ask for read access too, or `explainPermission` would
    // show its dialog before each photo.
    if (formKind === 'records') await ensurePermission('album').catch(() => false);
    const photos = await getPhotos(service, source, max, settings);
    if (photos.length) onPhotos(photos);
  });
}

async function openHostCamera({ service, host }: Service) {
  if (await ensurePermission('camera').catch(() => false)) host.send('openCamera', 'openCamera');
  else await showPermissionHelp(service);
}

/** Scales a base64 photo down through the host. Returns the original if the host returns no result. */
export function scaleDownPhoto({ host }: Service, base64Str: string): string {
  const result = base64Str && host.app?.operateNativeForBack('scalePhoto', { base64Str });
  return textOf(fieldsOf(result).scaledBase64) || base64Str;
}

/** Reads a photo taken with the host's camera and returns it as base64. */
const readHostPhoto = ({ host }: Service, hostPhoto: object) =>
  host.callSync('operateImgAsBase64Img', 'transformBase64Img', JSON.stringify(hostPhoto));

/**
 * Saves the host's photos as files and returns their URLs. Photos are read one at a time to save memory. An unreadable
 * photo gets an empty string as its URL.
 */
async function savePhotos<T>(
  hostPhotos: readonly T[],
  readContent: (hostPhoto: T) => string,
): Promise<string[]> {
  const photos: string[] = [];
  for (const hostPhoto of hostPhotos) {
    try {
      const content = readContent(hostPhoto);
      photos.push(content && (await savePhoto(content)));
    } catch {
      photos.push('');
    }
  }
  return photos;
}
