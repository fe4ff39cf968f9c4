import { phoneFiles } from '../../../playground/testing/phone';
import { saveFile } from '../device/files';
import { photoNameOf, savePhoto } from '../device/photos';
import { JsonStorage } from '.';
import { pendingPhotosKey, prepareAccount } from './account';

const waitBriefly = () => new Promise(resolve => setTimeout(resolve, 5));

test("deletes orphaned photos at app start, and all of an account's files when another account starts", async () => {
  const [pendingPhoto = '', orphanedPhoto = ''] = [await savePhoto('b25l'), await savePhoto('dHdv')];
  phoneFiles.set('/card/files/Pictures/original.jpg', Buffer.from('left behind by the camera'));
  const getFileNames = () => [...phoneFiles.keys()].map(photoNameOf);
  await JsonStorage.save(pendingPhotosKey('first'), { 'own-1': [{ photo: photoNameOf(pendingPhoto) }] });
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await waitBriefly();
  await prepareAccount('first');
  expect(getFileNames()).toEqual([photoNameOf(pendingPhoto), '1.pdf']);
  expect(getFileNames()).not.toContain(photoNameOf(orphanedPhoto));

  const formPhoto = await savePhoto('dGhyZWU=');
  await waitBriefly();
  // Simulate the same account opening a second service. The photo that was just added must not be deleted.
  await prepareAccount('first');
  expect(getFileNames()).toContain(photoNameOf(formPhoto));

  await prepareAccount('second');
  expect(getFileNames()).toEqual([]);
  expect(await JsonStorage.get(pendingPhotosKey('first'))).toBeNull();
});
