import { fireEvent, screen } from '@testing-library/react-native';
import { hostCallArguments, openScreens, openService } from '../../../playground/testing';
import { Text } from '../views/text';
import { lazyScreens } from './lazy';

let record: { name: string } | null = null;
const FailingScreen = () => <Text>{(record as { name: string }).name}</Text>;
const LoadedScreen = () => <Text>到了</Text>;

beforeEach(() => void jest.spyOn(console, 'error').mockReturnValue()); // React logs the errors that it catches
afterEach(() => jest.restoreAllMocks());

test('a screen that fails to render keeps its back button and offers a retry', async () => {
  await openScreens({ Tester: FailingScreen });
  await screen.findByText('重新加载');
  await fireEvent.press(screen.getByLabelText('返回'));
  expect(hostCallArguments('popView')).toEqual(['']);
  record = { name: '已恢复' };
  await fireEvent.press(screen.getByText('重新加载'));
  await screen.findByText('已恢复');
});

test("retries loading a screen's code when the user taps reload after a failure", async () => {
  const load = jest
    .fn<Promise<{ Tester: typeof LoadedScreen }>, []>()
    .mockRejectedValueOnce(new Error('Loading chunk 7 failed'))
    .mockResolvedValue({ Tester: LoadedScreen });
  await openScreens({ Tester: lazyScreens(load)('Tester') });
  await fireEvent.press(await screen.findByText('重新加载'));
  await screen.findByText('到了');
});

test('shows the empty state when a successful response has no data', async () => {
  const originalFetch = globalThis.fetch;
  globalThis.fetch = (async () => ({ json: async () => ({ errCode: '0', data: null }) })) as never;
  await openService('PrivacyPolicy');
  await screen.findByText('暂无数据');
  globalThis.fetch = originalFetch;
});
