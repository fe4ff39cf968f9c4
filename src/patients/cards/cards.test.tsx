import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostEmit, hostLog } from '../../../playground/host/modules';
import { askedOfHost, nativeViews, openService } from '../../../playground/testing';
import { platform } from '../../trelliskit/device/platform';

const press = async (text: string) => fireEvent.press(await screen.findByText(text));
const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);
const openCards = (app: string, currentPid = 'p-1003') => openService('bindCard', { app, currentPid });

/** The last binding that was sent, and how it was signed. */
const sent = () => hostLog.findLast(({ arg }) => Object(arg).cardType && Object(arg).plat);

test('a card of another account is explained, the form stays, and the next try binds', async () => {
  await openCards('MUROS');
  await press('就诊卡');
  await type('就诊卡号', '1234567074');
  await press('提交');
  await screen.findByText(/您的卡已经被其他手机账号绑定/);
  await press('确定');
  expect(askedOfHost('addOrDeleteCard')).toEqual([]);
  expect(screen.getByLabelText('就诊卡号').props.value).toBe('1234567074');
  await type('就诊卡号', '1234567890');
  await press('提交');
  await waitFor(() => expect(askedOfHost('addOrDeleteCard')).toEqual(['增加医疗卡']));
  expect(sent()).toMatchObject({ op: 'signParams', arg: { cardNo: '1234567890', idType: '1' } });
});

test('another certificate brings its own number, which stays when the hospital has confirmed it', async () => {
  await openCards('TIGAM', 'p-1002');
  await press('就诊卡');
  expect((await screen.findByLabelText('证件号码')).props.value).toBe('R110482206');
  await press('证件类型');
  await press('居民户口簿');
  await screen.findByText('110023871');
  expect(screen.queryByLabelText('证件号码')).toBeNull();
  await press('证件类型');
  await press('出生医学证明');
  expect((await screen.findByLabelText('证件号码')).props.value).toBe('R110482206');
});

test('a health code is scanned, with the host on Android, and sent in capitals', async () => {
  Object.assign(globalThis, { prompt: () => '3301aabbccdd' });
  await openCards('VOMAR');
  await press('健康码');
  await fireEvent.press(await screen.findByLabelText('扫描健康码'));
  if (platform === 'ios') {
    const [camera] = await waitFor(() => {
      expect(nativeViews('CKCamera')).toHaveLength(1);
      return nativeViews('CKCamera');
    });
    await fireEvent(camera as never, 'readCode', { nativeEvent: { codeStringValue: '3301aabbccdd' } });
  }
  await screen.findByText('330************cdd');
  await press('提交');
  await waitFor(() => expect(askedOfHost('addOrDeleteCard')).toHaveLength(1));
  expect(sent()).toMatchObject({ op: 'signParams', arg: { cardNo: '3301AABBCCDD', cardType: '7' } });
});

test("VOMAR's first visits are the host's, which closes the catalogue when it is done", async () => {
  await openCards('VOMAR');
  await press('初诊建档');
  await waitFor(() =>
    expect(askedOfHost('gotoH5FirstVisitRegistration')).toEqual(['{"serviceCode":"10074"}']),
  );
  await act(async () => void hostEmit('finishCurrentH5Pages'));
  await waitFor(() => expect(screen.queryByText('初诊建档')).toBeNull());
});
