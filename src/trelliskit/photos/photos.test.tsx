import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { front } from '../../../playground/host/front';
import { hostEmit } from '../../../playground/host/modules';
import { askedOfHost, givePhotos, openScreens, openStage, press } from '../../../playground/testing';
import { phoneFiles } from '../../../playground/testing/phone';
import { platform } from '../device/platform';
import { host } from '../host';
import type { TaveloApp } from '../host/modules';
import { useLayer } from '../overlay';
import { type Answer, answerWith } from '../request';
import { PhotoGrid, sendPhotos, useAddPhotos, usePhotos } from '.';
import { picturePage } from './route';

const ios = platform === 'ios';

afterEach(() => jest.restoreAllMocks());

const Form = () => <PhotoGrid {...usePhotos(3)} />;
const Feedback = () => <PhotoGrid {...usePhotos(3, { of: 'feedback' })} />;
const open = (Tester: typeof Form) => openScreens({ Tester, PreviewPicturePage: picturePage });

const add = async (source: string) => {
  await fireEvent.press(await screen.findByLabelText('添加图片'));
  await fireEvent.press(await screen.findByText(source));
};

test('adds photos up to the limit, removes and previews them, and deletes their files when the form closes', async () => {
  await open(Form);
  givePhotos('one', 'two');
  await add('相册图片');
  await screen.findByLabelText('图片2');
  givePhotos('three', 'four');
  await add('拍照');
  await screen.findByText('最多选择三张图片');
  expect(screen.queryByLabelText('添加图片')).toBeNull();
  await fireEvent.press(screen.getByLabelText('删除图片1'));
  expect(screen.queryByLabelText('图片3')).toBeNull();

  await fireEvent.press(screen.getByLabelText('图片2'));
  if (ios) {
    await waitFor(() => expect(askedOfHost('browsePhotos')).toHaveLength(1));
    expect(JSON.parse(String(askedOfHost('browsePhotos')[0]))).toEqual({
      photos: ['two', 'three'].map(text => ({ attachUrl: `data:image/jpeg;base64,${btoa(text)}` })),
      currentPage: 1,
    });
  } else await screen.findByText('图片预览');
  await screen.unmount();
  await waitFor(() => expect(phoneFiles.size).toBe(0));
});

test('explains how to grant camera access when it has been denied', async () => {
  await open(Form);
  givePhotos();
  await add('拍照');
  await screen.findByText(/选项中，允许VOMAR医院/);
});

test('reports unreadable album photos and adds the others', async () => {
  await open(Form);
  const [gone = ''] = givePhotos('one', 'two');
  phoneFiles.delete(gone.replace('file://', ''));
  await add('相册图片');
  await screen.findByText('有1张图片处理失败，请重试');
  expect(screen.getAllByLabelText(/^图片\d/)).toHaveLength(1);
});

test('gets feedback photos from the host on Android only', async () => {
  await open(Feedback);
  givePhotos('own');
  await add('从手机相册选择');
  await screen.findByLabelText('图片1');
  expect(askedOfHost('NativeCamera')).toEqual(ios ? [] : ['']);
});

const Records = () => {
  const [photos, setPhotos] = useState<string[]>([]);
  const add = useAddPhotos(setPhotos, { of: 'records' });
  return <PhotoGrid photos={photos} most={9} add={() => add(1)} open={() => {}} />;
};

test("uses the host's camera for photos of medical records", async () => {
  await open(Records);
  givePhotos('of the host');
  await add('拍照');
  await screen.findByLabelText('图片1');
  expect(askedOfHost('openCamera')).toEqual(['openCamera']);
});

test("scales down the host's photos, and keeps the others when one is unreadable", async () => {
  await open(Records);
  const large = btoa('large');
  jest
    .spyOn(host.app as TaveloApp, 'operateNativeForBack')
    .mockImplementation((_, { base64Str }) => ({ scaledBase64: base64Str === large ? btoa('small') : '' }));
  const images = [{ photo: large }, {}, { photo: btoa('as it is') }];
  const sendAll = () => act(async () => hostEmit('sendImgsToRN', ios ? { images } : JSON.stringify(images)));
  await sendAll(); // ignored: this form hasn't requested photos yet
  expect(screen.queryByLabelText('图片1')).toBeNull();
  givePhotos('asked for');
  await add('拍照');
  await screen.findByLabelText('图片1');
  await sendAll();
  await screen.findByText('有1张图片处理失败，请重试');
  await screen.findByLabelText('图片2');
  expect([...phoneFiles.values()].map(String).slice(-2)).toEqual(['small', 'as it is']);
});

test("shows and logs an error when the host's `operateImgAsBase64Img` is not a blocking method", async () => {
  const fault = jest.spyOn(console, 'error').mockReturnValue();
  const later = { operateImgAsBase64Img: async () => btoa('late') } as unknown as TaveloApp;
  jest.replaceProperty(host.modules, 'TaveloApp', { ...(host.app as TaveloApp), ...later });
  await open(Records);
  givePhotos('one');
  await add('拍照');
  await screen.findByText('图片处理失败，请重试');
  expect(fault).toHaveBeenCalledWith(expect.stringContaining('operateImgAsBase64Img'));
});

/** Starts uploading three photos. The upload of the second photo fails as many times as `fails` specifies. */
async function send(fails: number) {
  await openStage();
  const photos = givePhotos('one', 'two', 'three');
  const sent: string[] = [];
  let underWay = 0;
  const sendOne = async (content: string): Promise<Answer<string>> => {
    expect(++underWay).toBe(1);
    await null;
    underWay--;
    sent.push(atob(content));
    const failed = atob(content) === 'two' && sent.length < 2 + fails;
    return failed
      ? { ok: false, code: '9', message: '图片太大' }
      : { ok: true, code: '0', message: '', data: `id of ${atob(content)}` };
  };
  const result = { sent, ids: undefined as unknown };
  await act(async () => {
    sendPhotos(front(), photos, sendOne).then(ids => {
      result.ids = ids ?? 'given up';
    });
  });
  return result;
}

test('reuses the pending upload when the user stops waiting and then retries', async () => {
  await openStage();
  let arrive = (_: Answer<string>) => {};
  const sendOne = jest.fn(
    () =>
      new Promise<Answer<string>>(resolve => {
        arrive = resolve;
      }),
  );
  const ended = jest.fn();
  await act(async () => void sendPhotos(front(), givePhotos('one'), sendOne).then(ended));
  await act(async () => useLayer.getState().works[0]?.leave?.());
  await press('重试');
  await act(async () => arrive(answerWith('id of one')));
  expect(ended).toHaveBeenCalledWith(['id of one']);
  expect(sendOne).toHaveBeenCalledTimes(1);
});

const all = ['id of one', 'id of two', 'id of three'];

test('uploads photos one at a time, and retries a failed upload once', async () => {
  expect(await send(1)).toEqual({ sent: ['one', 'two', 'two', 'three'], ids: all });
});

test.each([
  ['重试', all],
  ['取消', 'given up'],
])('asks the user when an upload fails twice, and follows the choice %s', async (answer, ids) => {
  const result = await send(2);
  await screen.findByText('第2张图片没有上传成功：图片太大');
  await fireEvent.press(screen.getByText(answer));
  await waitFor(() => expect(result.ids).toEqual(ids));
});
