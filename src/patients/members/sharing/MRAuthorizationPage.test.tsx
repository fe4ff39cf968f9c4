import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { askedOfHost, openService } from '../../../../playground/testing';

const patientInfo = JSON.stringify({ name: '周桂芳', idNo: '110101195807110025', cardNo: '00175520' });
const press = async (text: string) => fireEvent.press(await screen.findByText(text));
const turnOn = async (name: string) => fireEvent.press(await screen.findByLabelText(name));

test('a refused switch says so, and hospitals that were chosen are not lost without a word', async () => {
  const platform = globalThis.fetch;
  await openService('Mine_ManageMember', { app: 'PAVEK', authoPage: 'authoSwitchList', patientInfo });
  await screen.findByLabelText('院外病历授权');
  globalThis.fetch = async () => Response.json({ errCode: '0', data: null });
  await turnOn('院外病历授权');
  await screen.findByText('设置失败');

  globalThis.fetch = platform;
  await turnOn('院外病历授权');
  await turnOn('市中医医院');
  const goBack = () => fireEvent.press(screen.getByLabelText('返回'));
  await goBack();
  await screen.findByText(/还没有保存/);
  expect(askedOfHost('popView')).toEqual([]);

  await press('离开');
  await waitFor(() => expect(askedOfHost('popView')).toHaveLength(1));
});
