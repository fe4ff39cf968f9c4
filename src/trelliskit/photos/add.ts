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

/** Asks where a picture is to come from; a service may have words of its own for the album, without a title. */
export async function askPhotoSource(service: Service, album?: string): Promise<PhotoSource | undefined> {
  const title = album ? undefined : '请选择图片来源';
  const chosen = await pickAction(service, ['拍照', album ?? '相册图片'], { title, mustAnswer: true });
  if (!chosen) return undefined;
  return chosen === '拍照' ? 'camera' : 'album';
}

/** Those that could be read; it is told how many couldn't. */
function readable({ toast }: Service, photos: readonly string[]): string[] {
  const read = photos.filter(Boolean);
  const missing = photos.length - read.length;
  if (missing) toast(`${read.length ? `有${missing}张` : ''}图片处理失败，请重试`);
  return read;
}

/** Photos by the phone's own camera or album, made smaller; none when the user leaves it. */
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
  /** Photos of records are taken by the host's camera; on Android the host also has those for feedback. */
  of?: 'records' | 'feedback';
}

/** The form that the host's photos are for: another one may lie below it. */
let asker: object | undefined;

/** Lets the user take or choose photos, up to a number: `const add = useAddPhotos(take)`, then `add(3)`. */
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

/** Has the host make a photo smaller, both as base64 text. */
export function makeSmaller({ host }: Service, base64Str: string): string {
  const scaled = base64Str && host.app?.operateNativeForBack('scalePhoto', { base64Str });
  return textOf(fieldsOf(scaled).scaledBase64) || base64Str;
}

/** The host's camera takes photos as large as it can. */
const contentByHost = ({ service, host }: Service, record: object) =>
  makeSmaller(service, host.answer('operateImgAsBase64Img', 'transformBase64Img', JSON.stringify(record)));

/** Puts photos that the host has sent with the phone's own, one at a time in memory; an empty one can't be read. */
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
