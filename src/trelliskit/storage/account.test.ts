import { phoneFiles } from '../../../playground/testing/phone';
import { saveFile } from '../device/files';
import { keepPhoto, nameOfPhoto } from '../device/photos';
import { JsonStorage } from '.';
import { beginAccount, photoNotes } from './account';

const aMoment = () => new Promise(done => setTimeout(done, 5));

test("deletes orphaned photos at app start, and all of an account's files when another account starts", async () => {
  const [waiting = '', lost = ''] = [await keepPhoto('b25l'), await keepPhoto('dHdv')];
  const names = () => [...phoneFiles.keys()].map(nameOfPhoto);
  await JsonStorage.save(photoNotes('first'), { 'own-1': [{ photo: nameOfPhoto(waiting) }] });
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await aMoment();
  await beginAccount('first');
  expect(names()).toEqual([nameOfPhoto(waiting), '1.pdf']);
  expect(names()).not.toContain(nameOfPhoto(lost));

  const inForm = await keepPhoto('dGhyZWU=');
  await aMoment();
  // Simulate the same account opening a second service. The photo that was just added must not be deleted.
  await beginAccount('first');
  expect(names()).toContain(nameOfPhoto(inForm));

  await beginAccount('second');
  expect(names()).toEqual([]);
  expect(await JsonStorage.get(photoNotes('first'))).toBeNull();
});
