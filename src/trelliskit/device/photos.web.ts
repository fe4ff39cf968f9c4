import { LONGEST_SIDE, type PhotoSettings } from './photoSettings';

const photos = new Map<string, Blob>();

const keep = (photo: Blob) => {
  const address = URL.createObjectURL(photo);
  photos.set(address, photo);
  return address;
};

/** The browser's own way to a camera or to files. */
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
  const share = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height));
  const canvas = new OffscreenCanvas(picture.width * share, picture.height * share);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return canvas.convertToBlob({ type: 'image/jpeg', quality });
}

async function filesAsPhotos(files: Promise<File[]>, { quality }: PhotoSettings) {
  const made: string[] = [];
  for (const file of await files) made.push(keep(await makeSmaller(file, quality).catch(() => file)));
  return made;
}

export const takePhoto = (settings: PhotoSettings): Promise<string[] | undefined> =>
  filesAsPhotos(askForFiles(1, true), settings);

export const choosePhotos = (most: number, settings: PhotoSettings): Promise<string[] | undefined> =>
  filesAsPhotos(askForFiles(most, false), settings);

export async function readPhoto(photo: string): Promise<string> {
  const content = await photos.get(photo)?.arrayBuffer();
  if (!content) throw new Error('the photo is gone');
  return btoa(Array.from(new Uint8Array(content), byte => String.fromCharCode(byte)).join(''));
}

export const keepPhoto = async (base64: string) =>
  keep(new Blob([Uint8Array.from(atob(base64), letter => letter.charCodeAt(0))], { type: 'image/jpeg' }));

export async function forgetPhoto(photo: string) {
  photos.delete(photo);
  URL.revokeObjectURL(photo);
}
