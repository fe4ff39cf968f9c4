import { toBase64 } from './base64.web';
import { MAX_PHOTO_HEIGHT, MAX_PHOTO_WIDTH, type PhotoSettings } from './photoSettings';

let createdUrlCount = 0;

/**
 * Builds a data URL that contains the whole photo, so that a stored URL still works after a page reload. The number in
 * the URL distinguishes identical photos.
 */
const createDataUrl = (type: string, base64: string) =>
  `data:${type};photo=${++createdUrlCount};base64,${base64}`;

const blobToDataUrl = async (photo: Blob) =>
  createDataUrl(photo.type, toBase64(new Uint8Array(await photo.arrayBuffer())));

/** Opens the browser's camera or file picker. */
const pickFiles = (maxCount: number, opensCamera: boolean) =>
  new Promise<File[]>(resolve => {
    const input = document.createElement('input');
    Object.assign(input, { type: 'file', accept: 'image/*', multiple: maxCount > 1 });
    if (opensCamera) input.setAttribute('capture', 'environment');
    input.onchange = () => resolve([...(input.files ?? [])].slice(0, maxCount));
    input.oncancel = () => resolve([]);
    input.click();
  });

async function scaleDown(file: File, quality: number): Promise<Blob> {
  const bitmap = await createImageBitmap(file);
  const scale = Math.min(1, MAX_PHOTO_WIDTH / bitmap.width, MAX_PHOTO_HEIGHT / bitmap.height);
  const canvas = new OffscreenCanvas(bitmap.width * scale, bitmap.height * scale);
  canvas.getContext('2d')?.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();
  return canvas.convertToBlob({ type: 'image/jpeg', quality });
}

async function convertToPhotos(filesPromise: Promise<File[]>, { quality }: PhotoSettings) {
  const urls: string[] = [];
  for (const file of await filesPromise)
    urls.push(await blobToDataUrl(await scaleDown(file, quality).catch(() => file)));
  return urls;
}

export const takePhoto = (settings: PhotoSettings): Promise<string[] | undefined> =>
  convertToPhotos(pickFiles(1, true), settings);

export const choosePhotos = (maxCount: number, settings: PhotoSettings): Promise<string[] | undefined> =>
  convertToPhotos(pickFiles(maxCount, false), settings);

export const readPhoto = async (photo: string) => photo.replace(/^.*,/, '');

export const savePhoto = async (base64: string) => createDataUrl('image/jpeg', base64.replace(/\s/g, ''));

export async function deletePhoto(_: string) {}

export const photoNameOf = (photo: string) => photo;
export const photoUrlOf = (name: string) => name;

export async function deleteCachedPhotos(_ = '') {}

export async function deleteWebPagePhotos() {}
