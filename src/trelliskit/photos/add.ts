import { useState } from 'react';
import { askPermission } from '../device/permissions';
import type { PhotoSettings } from '../device/photoSettings';
import { choosePhotos, keepPhoto, takePhoto } from '../device/photos';
import { platform } from '../device/platform';
import { useHostEvent } from '../host/useHostEvent';
import { pickAction } from '../overlay/actions';
import { explainPermission, showPermissionHelp } from '../overlay/permission';
import { fieldsOf, textOf } from '../rules/json';
import { type Service, useService } from '../service';
import { useSubmit } from '../service/hooks';

export type PhotoSource = 'camera' | 'album';

/**
 * Prompts the user to choose the camera or the album. Resolves to `undefined` if the user cancels. `album` is a custom
 * label for the album option. A prompt with a custom label has no title.
 */
export async function askPhotoSource(service: Service, album?: string): Promise<PhotoSource | undefined> {
  const title = album ? undefined : '请选择图片来源';
  const chosen = await pickAction(service, ['拍照', album ?? '相册图片'], { title, mustAnswer: true });
  if (!chosen) return undefined;
  return chosen === '拍照' ? 'camera' : 'album';
}

/** Removes unreadable photos (empty strings) from the list, and shows a toast if there were any. */
function readable({ toast }: Service, photos: readonly string[]): string[] {
  const read = photos.filter(Boolean);
  const missing = photos.length - read.length;
  if (missing) toast(`${read.length ? `有${missing}张` : ''}图片处理失败，请重试`);
  return read;
}

/**
 * Gets scaled-down photos from the camera or the album and returns their URLs. Returns an empty array if the user
 * cancels or denies access.
 */
export async function getPhotos(
  { service, busy }: Service,
  source: PhotoSource,
  most = 1,
  { quality = 0.4, crop }: Partial<PhotoSettings> = {},
): Promise<string[]> {
  const settings = { quality, crop };
  const photos = await busy(
    () => (source === 'camera' ? takePhoto(settings) : choosePhotos(most, settings)),
    '正在处理图片',
  );
  if (!photos) await showPermissionHelp(service);
  return readable(service, photos ?? []);
}

export interface AddPhotosOptions extends Partial<PhotoSettings> {
  /**
   * The kind of form that the photos are for.
   * - "records": a medical record form, which uses the host's camera instead of `getPhotos`.
   * - "feedback": a feedback form. On Android, this form uses the host's camera and album instead of `getPhotos`.
   */
  of?: 'records' | 'feedback';
}

/**
 * Identifies the form that last requested photos. Every mounted form receives the host's photo events, but only the
 * form identified here accepts the photos.
 */
let asker: object | undefined;

/**
 * Returns a function that lets the user take or choose photos. The `take` callback receives the photos' URLs. For
 * example, after `const add = useAddPhotos(take)`, `add(3)` requests up to three photos.
 */
export function useAddPhotos(take: (photos: string[]) => void, { of, ...settings }: AddPhotosOptions = {}) {
  const { service, host, busy } = useService();
  const receive = async <T>(sent: readonly T[], contentOf: (one: T) => string) => {
    const photos = readable(service, await busy(() => keepAll(sent, contentOf)));
    if (photos.length) take(photos);
  };
  const [me] = useState(() => ({}));
  useHostEvent('RntakePicture', photo => {
    if (of === 'feedback' && asker === me) receive([photo], String);
  });
  useHostEvent('sendImgsToRN', records => {
    if (of === 'records' && asker === me) receive(records, record => contentByHost(service, record));
  });

  return useSubmit(async (most: number) => {
    const source = await askPhotoSource(service, of && '从手机相册选择');
    if (!source || (of === 'records' && !(await explainPermission(service, source)))) return;
    asker = me;
    if (of === 'feedback' && platform === 'android')
      return host.send(source === 'camera' ? 'NativeChoosePicture' : 'NativeCamera', '');
    if (of === 'records' && source === 'camera') return openHostCamera(service);
    const photos = await getPhotos(service, source, most, settings);
    if (photos.length) take(photos);
  });
}

async function openHostCamera({ service, host }: Service) {
  if (await askPermission('camera').catch(() => false)) host.send('openCamera', 'openCamera');
  else await showPermissionHelp(service);
}

/** Scales a base64 photo down through the host. Returns the original if the host returns no result. */
export function makeSmaller({ host }: Service, base64Str: string): string {
  const scaled = base64Str && host.app?.operateNativeForBack('scalePhoto', { base64Str });
  return textOf(fieldsOf(scaled).scaledBase64) || base64Str;
}

/**
 * Reads a photo taken with the host's camera and returns it as base64. The camera takes full-resolution photos, so the
 * photo is scaled down.
 */
const contentByHost = ({ service, host }: Service, record: object) =>
  makeSmaller(service, host.answer('operateImgAsBase64Img', 'transformBase64Img', JSON.stringify(record)));

/**
 * Saves the host's photos as files and returns their URLs. Photos are read one at a time to save memory. An unreadable
 * photo gets an empty string as its URL.
 */
async function keepAll<T>(sent: readonly T[], contentOf: (one: T) => string): Promise<string[]> {
  const photos: string[] = [];
  for (const one of sent) {
    try {
      const content = contentOf(one);
      photos.push(content && (await keepPhoto(content)));
    } catch {
      photos.push('');
    }
  }
  return photos;
}
