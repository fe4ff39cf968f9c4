import { phoneFiles } from '../../../playground/testing/phone';
import { saveFile } from '../device/files';
import { photoName, savePhoto } from '../device/photos';
import { JsonStorage } from '.';
import { pendingPhotosKey, prepareAccount } from './account';

const aMoment = () => new Promise(resolve => setTimeout(resolve, 5));

test("deletes orphaned photos at app start, and all of an account's files when another account starts", async () => {
  const [pendingPhoto = '', orphanedPhoto = ''] = [await savePhoto('b25l'), await savePhoto('dHdv')];
  const photoNames = () => [...phoneFiles.keys()].map(photoName);
  await JsonStorage.save(pendingPhotosKey('first'), { 'own-1': [{ photo: photoName(pendingPhoto) }] });
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await aMoment();
  await prepareAccount('first');
  expect(photoNames()).toEqual([photoName(pendingPhoto), '1.pdf']);
  expect(photoNames()).not.toContain(photoName(orphanedPhoto));

  const formPhoto = await savePhoto('dGhyZWU=');
  await aMoment();
  // Simulate the same account opening a second service. The photo that was just added must not be deleted.
  await prepareAccount('first');
  expect(photoNames()).toContain(photoName(formPhoto));

  await prepareAccount('second');
  expect(photoNames()).toEqual([]);
  expect(await JsonStorage.get(pendingPhotosKey('first'))).toBeNull();
});
