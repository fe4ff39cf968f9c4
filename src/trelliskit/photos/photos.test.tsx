import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { Image, NativeModules, Platform } from 'react-native';
import { frontService } from '../../../playground/host/frontService';
import { hostEmit } from '../../../playground/host/modules';
import {
  hostCallArguments,
  mockPhotos,
  openEmptyService,
  openScreens,
  press,
} from '../../../playground/testing';
import { phoneFiles } from '../../../playground/testing/phone';
import { deviceOS } from '../device/platform';
import { host } from '../host';
import type { TaveloApp } from '../host/modules';
import { useOverlayStore } from '../overlay';
import { type Result, success } from '../request';
import { PhotoGrid, uploadPhotos, useAddPhotos, usePhotos } from '.';
import { Gallery } from './Gallery';
import { picturePage } from './route';

const isIos = deviceOS === 'ios';

afterEach(() => jest.restoreAllMocks());

const PhotoForm = () => <PhotoGrid {...usePhotos(3)} />;
const FeedbackForm = () => <PhotoGrid {...usePhotos(3, { formKind: 'feedback' })} />;
const openForm = (Tester: typeof PhotoForm) => openScreens({ Tester, PreviewPicturePage: picturePage });

const addPhotosFrom = async (sourceLabel: string) => {
  await fireEvent.press(await screen.findByLabelText('添加图片'));
  await fireEvent.press(await screen.findByText(sourceLabel));
};

test('adds photos up to the limit, removes and previews them, and deletes their files when the form closes', async () => {
  await openForm(PhotoForm);
  mockPhotos('one', 'two');
  await addPhotosFrom('相册图片');
  await screen.findByLabelText('图片2');
  mockPhotos('three', 'four');
  await addPhotosFrom('拍照');
  await screen.findByText('最多选择三张图片');
  expect(screen.queryByLabelText('添加图片')).toBeNull();
  await fireEvent.press(screen.getByLabelText('删除图片1'));
  expect(screen.queryByLabelText('图片3')).toBeNull();

  await fireEvent.press(screen.getByLabelText('图片2'));
  if (isIos) {
    await waitFor(() => expect(hostCallArguments('browsePhotos')).toHaveLength(1));
    expect(JSON.parse(String(hostCallArguments('browsePhotos')[0]))).toEqual({
      photos: ['two', 'three'].map(text => ({ attachUrl: `data:image/jpeg;base64,${btoa(text)}` })),
      currentPage: 1,
    });
  } else await screen.findByText('图片预览');
  await screen.unmount();
  await waitFor(() => expect(phoneFiles.size).toBe(0));
});

test('shows a long screenshot at full size, unless Android would crash because it is too large', async () => {
  const getSize = jest.spyOn(Image, 'getSize');
  for (const [width, height, resizeMethod] of [
    [1080, 9000, 'none'],
    [3000, 12000, 'auto'],
    [6000, 8000, 'auto'],
  ] as const) {
    getSize.mockImplementation((_, onSize) => onSize?.(width, height));
    await render(<Gallery pictures={['file:///photo.jpg']} />);
    const [picture] = screen.container.queryAll(({ props }) => !!props.source);
    expect(picture?.props.resizeMethod).toBe(resizeMethod);
  }
});

test('lets the user continue if the photo picker never responds, and deletes photos that arrive too late', async () => {
  await openForm(PhotoForm);
  phoneFiles.clear();
  mockPhotos('late');
  const { RNCImageCropPicker } = NativeModules;
  const lateResponse = RNCImageCropPicker.openPicker();
  let respond = (_: unknown) => {};
  RNCImageCropPicker.openPicker = () =>
    new Promise(resolve => {
      respond = resolve;
    });
  await addPhotosFrom('相册图片');
  await act(async () => useOverlayStore.getState().busyStates[0]?.stopWaiting?.());
  await act(async () => respond(lateResponse));
  await waitFor(() => expect(phoneFiles.size).toBe(0));
  mockPhotos('one');
  await addPhotosFrom('相册图片');
  await screen.findByLabelText('图片1');
  expect(screen.queryByLabelText('图片2')).toBeNull();
});

test('explains how to grant camera access when it has been denied', async () => {
  await openForm(PhotoForm);
  mockPhotos();
  await addPhotosFrom('拍照');
  await screen.findByText(/选项中，允许VOMAR医院/);
});

test('reports unreadable album photos and adds the others', async () => {
  await openForm(PhotoForm);
  const [missingPhoto = ''] = mockPhotos('one', 'two');
  phoneFiles.delete(missingPhoto.replace('file://', ''));
  await addPhotosFrom('相册图片');
  await screen.findByText('有1张图片处理失败，请重试');
  expect(screen.getAllByLabelText(/^图片\d/)).toHaveLength(1);
});

test('gets feedback photos from the host on Android only', async () => {
  await openForm(FeedbackForm);
  mockPhotos('own');
  await addPhotosFrom('从手机相册选择');
  await screen.findByLabelText('图片1');
  expect(hostCallArguments('NativeCamera')).toEqual(isIos ? [] : ['']);
});

const RecordsForm = () => {
  const [photos, setPhotos] = useState<string[]>([]);
  const addPhotos = useAddPhotos(setPhotos, { formKind: 'records' });
  return <PhotoGrid photos={photos} max={9} onAdd={() => addPhotos(1)} onOpen={() => {}} />;
};

test("uses the host's camera for photos of medical records", async () => {
  await openForm(RecordsForm);
  mockPhotos('of the host');
  await addPhotosFrom('拍照');
  await screen.findByLabelText('图片1');
  expect(hostCallArguments('openCamera')).toEqual(['openCamera']);
});

test('on Android 10, explains the access to the album only before the first photo', async () => {
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(29);
  const granted: string[] = [];
  const { PermissionsAndroid } = NativeModules;
  jest
    .spyOn(PermissionsAndroid, 'checkPermission')
    .mockImplementation(async name => granted.includes(name as string));
  jest.spyOn(PermissionsAndroid, 'requestPermission').mockImplementation(async name => {
    granted.push(name as string);
    return 'granted';
  });
  await openForm(RecordsForm);
  mockPhotos('first');
  await addPhotosFrom('从手机相册选择');
  if (!isIos) await press('授权');
  await screen.findByLabelText('图片1');
  const openPicker = jest.spyOn(NativeModules.RNCImageCropPicker, 'openPicker');
  await addPhotosFrom('从手机相册选择');
  await waitFor(() => expect(openPicker).toHaveBeenCalled());
});

test("adds the host's photos as they came, and keeps the others when one is unreadable", async () => {
  await openForm(RecordsForm);
  const images = [{ photo: btoa('one') }, {}, { photo: btoa('two') }];
  const sendHostPhotos = () =>
    act(async () => hostEmit('sendImgsToRN', isIos ? { images } : JSON.stringify(images)));
  await sendHostPhotos(); // ignored: this form hasn't requested photos yet
  expect(screen.queryByLabelText('图片1')).toBeNull();
  mockPhotos('asked for');
  await addPhotosFrom('拍照');
  await screen.findByLabelText('图片1');
  await sendHostPhotos();
  await screen.findByText('有1张图片处理失败，请重试');
  await screen.findByLabelText('图片2');
  expect([...phoneFiles.values()].map(String).slice(-2)).toEqual(['one', 'two']);
  expect(hostCallArguments('scalePhoto')).toEqual([]);
});

test("shows and logs an error when the host's `operateImgAsBase64Img` is not a blocking method", async () => {
  const logError = jest.spyOn(console, 'error').mockReturnValue();
  const asyncMethods = { operateImgAsBase64Img: async () => btoa('late') } as unknown as TaveloApp;
  jest.replaceProperty(host.modules, 'TaveloApp', { ...(host.app as TaveloApp), ...asyncMethods });
  await openForm(RecordsForm);
  mockPhotos('one');
  await addPhotosFrom('拍照');
  await screen.findByText('图片处理失败，请重试');
  expect(logError).toHaveBeenCalledWith(expect.stringContaining('operateImgAsBase64Img'));
});

/** Starts uploading three photos. The upload of the second photo fails as many times as `failureCount` specifies. */
async function uploadThreePhotos(failureCount: number) {
  await openEmptyService();
  const photos = mockPhotos('one', 'two', 'three');
  const attemptedUploads: string[] = [];
  let pendingCount = 0;
  const uploadPhoto = async (content: string): Promise<Result<string>> => {
    expect(++pendingCount).toBe(1);
    await null;
    pendingCount--;
    attemptedUploads.push(atob(content));
    const hasFailed = atob(content) === 'two' && attemptedUploads.length < 2 + failureCount;
    return hasFailed
      ? { ok: false, code: '9', message: '图片太大' }
      : { ok: true, code: '0', message: '', data: `id of ${atob(content)}` };
  };
  const result = { attemptedUploads, ids: undefined as unknown };
  await act(async () => {
    uploadPhotos(frontService(), photos, uploadPhoto).then(ids => {
      result.ids = ids ?? 'given up';
    });
  });
  return result;
}

test('reuses the pending upload when the user stops waiting and then retries', async () => {
  await openEmptyService();
  let finishUpload = (_: Result<string>) => {};
  const uploadPhoto = jest.fn(
    () =>
      new Promise<Result<string>>(resolve => {
        finishUpload = resolve;
      }),
  );
  const onEnd = jest.fn();
  await act(async () => void uploadPhotos(frontService(), mockPhotos('one'), uploadPhoto).then(onEnd));
  await act(async () => useOverlayStore.getState().busyStates[0]?.stopWaiting?.());
  await press('重试');
  await act(async () => finishUpload(success('id of one')));
  expect(onEnd).toHaveBeenCalledWith(['id of one']);
  expect(uploadPhoto).toHaveBeenCalledTimes(1);
});

const allIds = ['id of one', 'id of two', 'id of three'];

test('uploads photos one at a time, and retries a failed upload once', async () => {
  expect(await uploadThreePhotos(1)).toEqual({
    attemptedUploads: ['one', 'two', 'two', 'three'],
    ids: allIds,
  });
});

test.each([
  ['重试', allIds],
  ['取消', 'given up'],
])('asks the user when an upload fails twice, and follows the choice %s', async (button, ids) => {
  const result = await uploadThreePhotos(2);
  await screen.findByText('第2张图片没有上传成功：图片太大');
  await fireEvent.press(screen.getByText(button));
  await waitFor(() => expect(result.ids).toEqual(ids));
});
