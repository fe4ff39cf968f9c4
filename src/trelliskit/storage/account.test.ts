import { phoneFiles } from '../../../playground/testing/phone';
import { saveFile } from '../device/files';
import { photoName, savePhoto } from '../device/photos';
import { JsonStorage } from '.';
import { pendingPhotosKey, prepareAccount } from './account';

const aMoment = () => new Promise(done => setTimeout(done, 5));

test("deletes orphaned photos at app start, and all of an account's files when another account starts", async () => {
  const [waiting = '', lost = ''] = [await savePhoto('b25l'), await savePhoto('dHdv')];
  const names = () => [...phoneFiles.keys()].map(photoName);
  await JsonStorage.save(pendingPhotosKey('first'), { 'own-1': [{ photo: photoName(waiting) }] });
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await aMoment();
  await prepareAccount('first');
  expect(names()).toEqual([photoName(waiting), '1.pdf']);
  expect(names()).not.toContain(photoName(lost));

  const inForm = await savePhoto('dGhyZWU=');
  await aMoment();
  // Simulate the same account opening a second service. The photo that was just added must not be deleted.
  await prepareAccount('first');
  expect(names()).toContain(photoName(inForm));

  await prepareAccount('second');
  expect(names()).toEqual([]);
  expect(await JsonStorage.get(pendingPhotosKey('first'))).toBeNull();
});
