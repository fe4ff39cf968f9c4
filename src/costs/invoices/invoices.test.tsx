import { fireEvent, screen } from '@testing-library/react-native';
import { hostCallArguments, openService } from '../../../playground/testing';
import { saveToAlbum } from '../../trelliskit/device/album';
import { invoiceSettings } from './settings';

jest.mock('../../trelliskit/device/album', () => ({ saveToAlbum: jest.fn() }));
const saveToAlbumMock = jest.mocked(saveToAlbum);

test("reports success only when the invoice's QR code has been saved to the album", async () => {
  await openService('MyInvoice', { app: 'RUVEM' });
  await screen.findByText('¥345.5');
  await fireEvent.press(screen.getAllByText('获取二维码')[0] as never);
  saveToAlbumMock.mockRejectedValueOnce(new Error('disk full'));
  await fireEvent.press(await screen.findByText('保存二维码'));
  await screen.findByText('图片保存失败');
  saveToAlbumMock.mockResolvedValueOnce();
  await fireEvent.press(screen.getByText('保存二维码'));
  await screen.findByText('图片保存成功');
  expect(saveToAlbumMock).toHaveBeenLastCalledWith('E20260.png', expect.stringMatching(/^\/9j\//));
});

test("shows PELOV's service account QR code, or directs to the printing desk if no code is configured", async () => {
  await openService('MyInvoice', { app: 'PELOV' });
  await screen.findByText(/前往医院电子票据打印窗口/);
  expect(screen.queryByText('保存二维码')).toBeNull();
  await screen.unmount();
  invoiceSettings.wechatAccount.receiptQrCode = '/9j/';
  await openService('MyInvoice', { app: 'PELOV' });
  await screen.findByText(/扫码关注查询电子票据/);
  expect(hostCallArguments('signParams_aes')).toEqual([]);
  await fireEvent.press(screen.getByText('返回上一页'));
  expect(hostCallArguments('popView')).toEqual(['']);
});
