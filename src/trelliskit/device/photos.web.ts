import { toBase64 } from './base64.web';
import { HIGHEST, type PhotoSettings, WIDEST } from './photoSettings';

let kept = 0;

/** Builds a data URL that contains the whole photo, so that a stored URL still works after a page reload. */
const addressOf = (type: string, base64: string) => `data:${type};photo=${++kept};base64,${base64}`;

const keep = async (photo: Blob) =>
  addressOf(photo.type, toBase64(new Uint8Array(await photo.arrayBuffer())));

/** Opens the browser's camera or file picker. */
const askForFiles = (most: number, camera: boolean) =>
  new Promise<File[]>(resolve => {
    const input = document.createElement('input');
    Object.assign(input, { type: 'file', accept: 'image/*', multiple: most > 1 });
    if (camera) input.setAttribute('capture', 'environment');
    input.onchange = () => resolve([...(input.files ?? [])].slice(0, most));
    input.oncancel = () => resolve([]);
    input.click();
  });

async function makeSmaller(file: File, quality: number): Promise<Blob> {
  const picture = await createImageBitmap(file);
  const share = Math.min(1, WIDEST / picture.width, HIGHEST / picture.height);
  const canvas = new OffscreenCanvas(picture.width * share, picture.height * share);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.convertToBlob({ type: 'image/jpeg', quality });
}

async function filesAsPhotos(files: Promise<File[]>, { quality }: PhotoSettings) {
  const made: string[] = [];
  for (const file of await files) made.push(await keep(await makeSmaller(file, quality).catch(() => file)));
  return made;
}

export const takePhoto = (settings: PhotoSettings): Promise<string[] | undefined> =>
  filesAsPhotos(askForFiles(1, true), settings);

export const choosePhotos = (most: number, settings: PhotoSettings): Promise<string[] | undefined> =>
  filesAsPhotos(askForFiles(most, false), settings);

export const readPhoto = async (photo: string) => photo.replace(/^.*,/, '');

export const keepPhoto = async (base64: string) => addressOf('image/jpeg', base64.replace(/\s/g, ''));

export async function forgetPhoto(_: string) {}

export const nameOfPhoto = (photo: string) => photo;
export const photoNamed = (name: string) => name;

export async function forgetPhotos(_ = '') {}

export async function forgetPagePhotos() {}
