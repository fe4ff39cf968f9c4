import { NativeModules } from 'react-native';
import { mockPhotos } from '../../../playground/testing';
import { phoneFiles } from '../../../playground/testing/phone';
import { saveToAlbum } from './album';
import { deleteAllFiles, fileExists, saveFile } from './files';
import { choosePhotos, deletePhoto, deleteWebPagePhotos, readPhoto, savePhoto, takePhoto } from './photos';
import { deviceOS } from './platform';

const settings = { quality: 0.3, crop: true };

const readContents = async (photos: Promise<string[] | undefined>) =>
  Promise.all(((await photos) ?? []).map(async photo => atob(await readPhoto(photo))));

test('opens the cropper for a single photo, but not for several', async () => {
  const openCropper = jest.fn(async () => ({ path: '/cut.jpg' }));
  phoneFiles.set('/cut.jpg', Buffer.from('a part'));
  NativeModules.RNCImageCropPicker.openCropper = openCropper;
  const [firstPhoto] = mockPhotos('one');
  expect(await readContents(takePhoto(settings))).toEqual(['a part']);
  expect(openCropper).toHaveBeenCalledWith(
    expect.objectContaining({ path: firstPhoto?.replace('file://', '') }),
  );
  mockPhotos('one', 'two');
  expect(await readContents(choosePhotos(3, settings))).toEqual(['one', 'two']);

  openCropper.mockRejectedValueOnce(Object.assign(new Error('broken'), { code: 'E_CANNOT_SAVE_IMAGE' }));
  mockPhotos('one');
  expect(await takePhoto(settings)).toEqual(['']);
  openCropper.mockRejectedValue(Object.assign(new Error('left'), { code: 'E_PICKER_CANCELLED' }));
  mockPhotos('one');
  expect(await takePhoto(settings)).toEqual([]);
});

test("keeps the other photos when one photo's file is missing", async () => {
  const [, missingPhoto = ''] = mockPhotos('one', 'two', 'three');
  phoneFiles.delete(missingPhoto.replace('file://', ''));
  const photos = (await choosePhotos(3, { quality: 0.3 })) ?? [];
  expect(photos[1]).toBe('');
  expect(await readContents(Promise.resolve(photos.filter(Boolean)))).toEqual(['one', 'three']);
});

/** Makes the picker of iOS return photos without files. `null` is a photo that can't be downloaded from iCloud. */
function mockPhotosWithoutFiles(...contents: (string | null)[]) {
  // The real picker freezes if it has to write files, but one photo is missing.
  NativeModules.RNCImageCropPicker.openPicker = async ({ writeTempFile }: { writeTempFile?: boolean }) =>
    writeTempFile === false ? contents.map(data => ({ path: null, data })) : new Promise(() => {});
}

test("on iOS, keeps the other photos when one can't be downloaded from iCloud", async () => {
  if (deviceOS === 'android') return;
  mockPhotosWithoutFiles(btoa('one'), null, btoa('three'));
  const photos = (await choosePhotos(3, settings)) ?? [];
  expect(photos[1]).toBe('');
  expect(await readContents(Promise.resolve(photos.filter(Boolean)))).toEqual(['one', 'three']);
  mockPhotosWithoutFiles(null);
  expect(await choosePhotos(3, settings)).toEqual(['']);
});

test('on iOS, crops a photo from the album, and keeps no copy of the whole photo', async () => {
  if (deviceOS === 'android') return;
  NativeModules.RNCImageCropPicker.openCropper = async ({ path }: { path: string }) => {
    phoneFiles.set('/cut.jpg', Buffer.from(`a part of ${phoneFiles.get(path)}`));
    return { path: '/cut.jpg' };
  };
  phoneFiles.clear();
  mockPhotosWithoutFiles(btoa('one'));
  expect(await readContents(choosePhotos(3, settings))).toEqual(['a part of one']);
  expect([...phoneFiles.values()].map(String)).not.toContain('one');
});

test("deletes the picker's temporary files, even when the picker fails", async () => {
  phoneFiles.clear();
  const clean = jest.spyOn(NativeModules.RNCImageCropPicker, 'clean');
  const id = '0b0f6a52-9c1e-4c8e-8f57-1d2a3b4c5d6e';
  const hostFile = '/card/files/Pictures/avatar.jpg';
  const leftovers = [
    `/card/files/Pictures/image-${id}8812345.jpg`,
    `/cache/react-native-image-crop-picker/${id}.jpg`,
    '/card/cache/temp/1766700000000.jpg',
  ];
  for (const path of [hostFile, ...leftovers]) phoneFiles.set(path, Buffer.from('as it was taken'));
  mockPhotos('smaller');
  const [photoUrl = ''] = (await choosePhotos(1, { quality: 0.3 })) ?? [];
  expect(atob(await readPhoto(photoUrl))).toBe('smaller');
  if (deviceOS === 'ios') expect(clean).toHaveBeenCalledTimes(1);
  else expect([...phoneFiles.keys()]).toEqual([hostFile, photoUrl.replace('file://', '')]);

  phoneFiles.set('/card/cache/temp/1766700000001.jpg', Buffer.from('as it was taken'));
  mockPhotos(); // without arguments, this makes the picker fail
  await choosePhotos(1, { quality: 0.3 });
  if (deviceOS === 'ios') expect(clean).toHaveBeenCalledTimes(2);
  else expect(phoneFiles.size).toBe(2);
});

test("deletes photos taken in a web page's form, and keeps the host's files", async () => {
  phoneFiles.clear();
  const hostFiles = ['/card/files/image-list.jpg', '/card/files/Pictures/image-1.jpg'];
  for (const path of ['/card/files/image-8812345.jpg', ...hostFiles])
    phoneFiles.set(path, Buffer.from('taken'));
  await deleteWebPagePhotos();
  if (deviceOS === 'android') expect([...phoneFiles.keys()]).toEqual(hostFiles);
});

test('stores a base64 photo as a readable file until it is deleted', async () => {
  const photo = await savePhoto('aGVs\r\nbG8=');
  expect(await readPhoto(photo)).toBe('aGVsbG8=');
  await deletePhoto(photo);
  await expect(readPhoto(photo)).rejects.toThrow();
});

test("saves files in the app's private folder, and `deleteAllFiles` deletes them", async () => {
  phoneFiles.clear();
  await saveFile('reports/1.pdf', 'JVBE\r\nRi0=');
  expect([...phoneFiles.keys()]).toEqual(['/documents/saved/reports/1.pdf']);
  await deleteAllFiles();
  expect(phoneFiles.size).toBe(0);
});

test('never treats a partial file as saved, whether the app was closed or the disk was full', async () => {
  phoneFiles.clear();
  const writeFile = jest.spyOn(NativeModules.ReactNativeBlobUtil, 'writeFile');
  const interruptWrite = (writeResult: Promise<unknown>) =>
    writeFile.mockImplementationOnce(path => {
      phoneFiles.set(String(path), Buffer.from('%P'));
      return writeResult;
    });
  interruptWrite(new Promise(() => {}));
  saveFile('reports/1.pdf', 'JVBERi0=');
  expect(phoneFiles.size).toBe(1);
  expect(await fileExists('reports/1.pdf')).toBe(false);
  interruptWrite(Promise.reject(new Error('full')));
  await expect(saveFile('reports/1.pdf', 'JVBERi0=')).rejects.toThrow('full');
  expect(phoneFiles.size).toBe(0);
  for (const content of ['JVBERi0=', 'JVBERi0x']) await saveFile('reports/1.pdf', content);
  expect([...phoneFiles.values()].map(String)).toEqual(['%PDF-1']);
});

test('adds a picture to the album only if its temporary file was written', async () => {
  const { RNCCameraRoll, ReactNativeBlobUtil } = NativeModules;
  const album: unknown[] = [];
  const saveToCameraRoll = jest.spyOn(RNCCameraRoll, 'saveToCameraRoll').mockImplementation(async url => {
    album.push(phoneFiles.get(String(url).replace('file://', ''))?.toString());
  });
  const fileCountBefore = phoneFiles.size;
  await saveToAlbum('r1.png', 'aGVsbG8=');
  expect(album).toEqual(['hello']);
  expect(phoneFiles.size).toBe(fileCountBefore); // the temporary file has been deleted
  jest.spyOn(ReactNativeBlobUtil, 'writeFile').mockRejectedValueOnce(new Error('full'));
  await expect(saveToAlbum('r2.png', 'aGVsbG8=')).rejects.toThrow('full');
  expect(saveToCameraRoll).toHaveBeenCalledTimes(1);
});

test('counts a picture as saved if iOS lets the app add photos but not read them', async () => {
  const saveToCameraRoll = jest.spyOn(NativeModules.RNCCameraRoll, 'saveToCameraRoll');
  const errorIn = (domain: string) => Object.assign(new Error(), { code: 'E_UNABLE_TO_SAVE', domain });
  saveToCameraRoll.mockRejectedValueOnce(errorIn('RCTErrorDomain'));
  await saveToAlbum('r1.png', 'aGVsbG8=');
  saveToCameraRoll.mockRejectedValueOnce(errorIn('PHPhotosErrorDomain'));
  await expect(saveToAlbum('r1.png', 'aGVsbG8=')).rejects.toThrow();
});
