import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState, Linking, NativeModules } from 'react-native';
import { hostCallArguments, nativeViews, openService, press } from '../../../playground/testing';
import { deviceOS } from '../../trelliskit/device/platform';
import { JsonStorage } from '../../trelliskit/storage';

async function openScanner() {
  await JsonStorage.delete('isShowTipsKey'); // start each test without stored consent
  const targetPageParams = JSON.stringify({ targetPage: 'ScanQueryCodePage' });
  await openService('InternetHospital', { app: 'PAVEK', targetPageParams });
}

async function scan(codeStringValue: string) {
  await openScanner();
  await press('同意以上内容');
  await waitFor(() => expect(nativeViews('CKCamera')).toHaveLength(1));
  await fireEvent(nativeViews('CKCamera')[0] as never, 'readCode', { nativeEvent: { codeStringValue } });
  await screen.findByText('扫描结果');
}

test('a scanned URL shows its domain, gets no camera access, and can be opened in the browser', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined as never);
  await scan('https://anybody.example/offer.apk');
  await screen.findByText('anybody.example');
  if (deviceOS === 'android') {
    // On Android, the scanned URL is not shown in a web view. An Android web view would let the page use the camera and
    // download files without asking the user.
    expect(nativeViews('RNCWebView')).toHaveLength(0);
    await press('用浏览器打开');
    return expect(openURL).toHaveBeenCalledWith('https://anybody.example/offer.apk');
  }
  const [page] = nativeViews('RNCWebView');
  expect(page?.props).toMatchObject({
    newSource: { uri: 'https://anybody.example/offer.apk' },
    mediaCapturePermissionGrantType: 'deny',
  });
  const url = 'https://elsewhere.example/';
  await fireEvent(page as never, 'loadingFinish', { nativeEvent: { url } });
  await screen.findByText('elsewhere.example');
  await press('浏览器打开');
  expect(hostCallArguments('linkUrl')).toEqual([url]);
});

test('opens an App Store link as an https page', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined as never);
  await scan('itms-apps://apps.example/app/id1');
  const url = 'https://apps.example/app/id1';
  if (deviceOS === 'ios') return expect(nativeViews('RNCWebView')[0]?.props.newSource.uri).toBe(url);
  await press('用浏览器打开');
  expect(openURL).toHaveBeenCalledWith(url);
});

test('shows scanned content that is not a URL as plain text', async () => {
  await scan('<b>http</b> & javascript:alert(1)');
  await screen.findByText('<b>http</b> & javascript:alert(1)');
  expect(nativeViews('RNCWebView')).toHaveLength(0);
});

test('on Android, the status bar text is light in the scanner and dark on other screens', async () => {
  const setStyle = jest.spyOn(NativeModules.StatusBarManager, 'setStyle');
  await scan('a code');
  if (deviceOS === 'ios') return;
  expect(setStyle).toHaveBeenCalledWith('light-content');
  await waitFor(() => expect(setStyle).toHaveBeenLastCalledWith('dark-content'));
});

test('on Android, the scanner explains how to allow camera access, and starts once the user has allowed it', async () => {
  if (deviceOS === 'ios') return;
  const { PermissionsAndroid } = NativeModules;
  jest.spyOn(PermissionsAndroid, 'requestPermission').mockResolvedValueOnce('never_ask_again');
  const addListener = jest.spyOn(AppState, 'addEventListener');
  await openScanner();
  await screen.findByText(/设置-应用管理/, { includeHiddenElements: true }); // the consent dialog is open too
  expect(nativeViews('CKCamera')).toHaveLength(0);
  await act(async () => {
    for (const [, onChange] of addListener.mock.calls) onChange('active'); // the user returns from the system settings
  });
  expect(nativeViews('CKCamera')).toHaveLength(1);
});

test('on iOS, the scanner explains how to allow camera access after the user has refused it', async () => {
  if (deviceOS === 'android') return;
  const { RNCameraKitModule } = NativeModules;
  jest.spyOn(RNCameraKitModule, 'checkDeviceCameraAuthorizationStatus').mockResolvedValueOnce(false);
  await openScanner();
  await screen.findByText(/设置-隐私-相机/, { includeHiddenElements: true }); // the consent dialog is open too
});
