import { NativeModules } from 'react-native';
import { givePhotos } from '../../../playground/testing';
import { phoneFiles } from '../../../playground/testing/phone';
import { saveToAlbum } from './album';
import { choosePhotos, forgetPhoto, keepPhoto, readPhoto, takePhoto } from './photos';

const settings = { quality: 0.3, crop: true };

test('a lone photo can be cut, several stay as they are', async () => {
  const openCropper = jest.fn(async () => ({ path: '/cut.jpg' }));
  NativeModules.RNCImageCropPicker.openCropper = openCropper;
  const [one] = givePhotos('one');
  expect(await takePhoto(settings)).toEqual(['file:///cut.jpg']);
  expect(openCropper).toHaveBeenCalledWith(expect.objectContaining({ path: one?.replace('file://', '') }));
  const both = givePhotos('one', 'two');
  expect(await choosePhotos(3, settings)).toEqual(both);

  openCropper.mockRejectedValue(Object.assign(new Error('left'), { code: 'E_PICKER_CANCELLED' }));
  givePhotos('one');
  expect(await takePhoto(settings)).toEqual([]);
});

test('a photo that came as text is a file like the others until it is forgotten', async () => {
  const photo = await keepPhoto('aGVs\r\nbG8=');
  expect(await readPhoto(photo)).toBe('aGVsbG8=');
  await forgetPhoto(photo);
  await expect(readPhoto(photo)).rejects.toThrow();
});

test('only a picture that was written goes to the album', async () => {
  const { RNCCameraRoll, ReactNativeBlobUtil } = NativeModules;
  const save = jest.spyOn(RNCCameraRoll, 'saveToCameraRoll');
  await saveToAlbum('r1.png', 'aGVsbG8=');
  const [address] = save.mock.calls[0] as [string];
  expect(phoneFiles.get(address.replace('file://', ''))?.toString()).toBe('hello');
  jest.spyOn(ReactNativeBlobUtil, 'writeFile').mockRejectedValueOnce(new Error('full'));
  await expect(saveToAlbum('r2.png', 'aGVsbG8=')).rejects.toThrow('full');
  expect(save).toHaveBeenCalledTimes(1);
});
