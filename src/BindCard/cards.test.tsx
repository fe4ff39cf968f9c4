import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostEmit, hostLog } from '../../playground/host/modules';
import { askedOfHost, openService } from '../../playground/testing';
import { platform } from '../trelliskit/device/platform';

const press = async (text: string) => fireEvent.press(await screen.findByText(text));
const type = async (label: string, text: string) =>
  fireEvent.changeText(await screen.findByLabelText(label), text);
const openCards = (app: string) => openService('bindCard', { app, currentPid: 'p-1003' });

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

test('a health code is scanned, with the host on Android, and sent in capitals', async () => {
  Object.assign(globalThis, { prompt: () => '3301aabbccdd' });
  await openCards('VOMAR');
  await press('健康码');
  await fireEvent.press(await screen.findByLabelText('扫描健康码'));
  if (platform === 'ios') {
    await type('二维码内容', '3301aabbccdd');
    await press('识别');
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
