import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BackHandler, StatusBar, View } from 'react-native';
import { frontService } from '../../playground/host/frontService';
import { hostEmit, hostLog } from '../../playground/host/modules';
import { parseLaunchUrl } from '../../playground/launch';
import {
  holdBack,
  hostCallArguments,
  isTouchCaptured,
  lastRequestWith,
  press,
  waitBriefly,
} from '../../playground/testing';
import { deviceOS } from '../trelliskit/device/platform';
import { useOverlayStore } from '../trelliskit/overlay';
import { changes } from '../trelliskit/request/changes';
import { useHeader } from '../trelliskit/screens/header';
import { defineService } from '../trelliskit/screens/service';
import { loadModuleJs } from './getModuleJs';
import { Root } from './Root';
import { serviceLoaders } from './services';

// Tests for several services that the host has open at once, stacked on top of each other.

const rootOf = (key: string, query: string) => (
  <Root {...parseLaunchUrl(new URL(`http://host/?userId=covered&${query}`))} key={key} />
);
const upperRoot = rootOf('above', 'moduleName=nothing&app=RILOM');
const memberRootFor = (key: string, app: string) => rootOf(key, `moduleName=Mine_ManageMember&app=${app}`);
const exitApp = jest.spyOn(BackHandler, 'exitApp').mockReturnValue();
beforeEach(() => {
  exitApp.mockClear();
  jest.spyOn(console, 'warn').mockReturnValue(); // silences the warning about the unknown service "nothing"
});

const isAndroid = deviceOS === 'android';

/** Fills in the new-member form. */
async function fillInForm(name: string) {
  await fireEvent.changeText(await screen.findByLabelText('姓名'), name);
  await press('家人');
}

test.each([
  ['', 'immediately below the same account'],
  ['&userId=another', 'only once uncovered if below another account'],
])(
  'a covered service reloads with its own launch parameters (extra query of the top service: "%s"; reloads %s)',
  async extraQuery => {
    const lowerRoot = rootOf('below', 'moduleName=MedicationGuide');
    const formRoot = rootOf(
      'above',
      `moduleName=Mine_ManageMember&isCreateNewMember=1&app=MUROS${extraQuery}`,
    );
    const { rerender } = await render(<View>{lowerRoot}</View>);
    await screen.findByText(/华法林/);
    await rerender(<View>{[lowerRoot, formRoot]}</View>);
    await fillInForm('林小月');
    hostLog.length = 0;
    await press('保存');
    await screen.findByText('稍后');
    await waitBriefly();
    expect(!lastRequestWith('pid')).toBe(!!extraQuery);
    await rerender(<View>{[lowerRoot]}</View>);
    await waitFor(() => expect(lastRequestWith('pid')).toMatchObject({ pid: 'p-1001' }));
    await waitBriefly();
    expect(screen.queryByText('无最近用药')).toBeNull();
  },
);

test("a screen shared by two open services shows each service's own content, even after a reload", async () => {
  hostLog.length = 0;
  const lowerRoot = rootOf('below', 'moduleName=ServiceAgreement');
  const { rerender } = await render(<View>{[lowerRoot]}</View>);
  await screen.findByText('用户服务协议');
  await rerender(<View>{[lowerRoot, rootOf('above', 'moduleName=PrivacyPolicy')]}</View>);
  await screen.findByText('隐私政策');
  const getReadDocumentCodes = () => hostCallArguments('updatePrivacyPolicyIsReadedStatus');
  await waitFor(() => expect(getReadDocumentCodes()).toEqual(['10133_1', '10133_2']));
  await rerender(<View>{[lowerRoot]}</View>);
  hostLog.length = 0;
  await act(async () => changes.notify());
  await waitFor(() => expect(lastRequestWith('templateCode')).toMatchObject({ templateCode: '10133_1' }));
  screen.getByText('用户服务协议');
});

test('a submission completes while its service is covered, and the follow-up dialog stays open until the user returns', async () => {
  const lowerRoot = rootOf('below', 'moduleName=Mine_ManageMember&isCreateNewMember=1&app=MUROS');
  const { rerender } = await render(<View>{[lowerRoot]}</View>);
  await fillInForm('林小雨');
  const releaseResponse = holdBack('/addpatient');
  await press('保存');
  await rerender(<View>{[lowerRoot, upperRoot]}</View>);
  await releaseResponse();
  await screen.findByText('稍后');
  expect(hostCallArguments('changeMemberInfoList').at(-1)).toMatch('林小雨');
  await act(async () => hostEmit('hardwareBackPress')); // The back key must not close the covered service's dialog.
  await rerender(<View>{[lowerRoot]}</View>);
  await press('稍后');
  await waitFor(() => expect(screen.queryByText('稍后')).toBeNull());
});

test('a covered service stays covered when the host relaunches it', async () => {
  const lowerRootFor = (pid: string) => rootOf('below', `moduleName=nothing&app=VOMAR&pid=${pid}`);
  const { rerender } = await render(<View>{[lowerRootFor('old'), upperRoot]}</View>);
  await rerender(<View>{[lowerRootFor('new'), upperRoot]}</View>);
  expect(frontService().isEdition('RILOM')).toBe(true);
  await rerender(<View>{[lowerRootFor('new')]}</View>);
  expect(frontService().launch.pid).toBe('new');
});

test("the back key on a service's first screen goes to the host and does not navigate in the service below", async () => {
  const lowerRoot = memberRootFor('below', 'RILOM');
  const { rerender } = await render(<View>{[lowerRoot]}</View>);
  await press('添加就诊人');
  await screen.findByLabelText('姓名');
  await rerender(<View>{[lowerRoot, upperRoot]}</View>);
  await act(async () => hostEmit('hardwareBackPress'));
  expect(screen.getByLabelText('姓名')).toBeTruthy();
  expect(exitApp).toHaveBeenCalledTimes(isAndroid ? 1 : 0);
  // On Android, the top service is now closing. A second back key press must therefore go to the service below and
  // close its "add member" form.
  await waitBriefly();
  await act(async () => hostEmit('hardwareBackPress'));
  await waitBriefly();
  expect(exitApp).toHaveBeenCalledTimes(isAndroid ? 1 : 0);
  expect(screen.queryByLabelText('姓名') === null).toBe(isAndroid);
});

test('the back key goes to the service that the user touched last, not the one that opened last', async () => {
  await render(<View>{[memberRootFor('first', 'RILOM'), memberRootFor('second', 'VOMAR')]}</View>);
  await press('添加就诊人');
  await press('创建新成员');
  await waitFor(() => expect(screen.getAllByLabelText('姓名')).toHaveLength(2));
  const [firstInput, secondInput] = screen.getAllByLabelText('姓名');
  await fireEvent.changeText(secondInput as never, '林小月');
  isTouchCaptured(firstInput); // simulates a touch
  await act(async () => hostEmit('hardwareBackPress'));
  await waitBriefly();
  expect(screen.getAllByLabelText('姓名')).toHaveLength(isAndroid ? 1 : 2);
  expect(screen.getByDisplayValue('林小月')).toBeTruthy();
});

test('a service that is closed with a dialog and a loading indicator open leaves no overlay on the service below', async () => {
  const lowerRoot = memberRootFor('below', 'RILOM');
  const { rerender } = await render(<View>{[lowerRoot]}</View>);
  await rerender(<View>{[lowerRoot, upperRoot]}</View>);
  const { toast, busy, showDialog } = frontService();
  let finishLoading = () => {};
  const loading = new Promise<void>(resolve => {
    finishLoading = resolve;
  });
  const dialogResult = busy(() => loading).then(() => showDialog({ text: '加载失败，是否重试？' }));
  await act(async () => void showDialog({ text: '确定离开吗？' }));
  await rerender(<View>{[lowerRoot]}</View>);
  await act(async () => {
    finishLoading();
    toast('加载失败');
  });
  expect(await Promise.race([dialogResult, waitBriefly()])).toBeUndefined();
  expect(useOverlayStore.getState()).toMatchObject({ modals: [], busyStates: [], toast: undefined });
  await press('添加就诊人');
  await screen.findByLabelText('姓名');
});

const Broken = () => {
  throw new Error('this screen fails to render');
};

test('the service below returns to the front after a service that failed to render is closed', async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  serviceLoaders.broken = async () => ({
    default: defineService({ routes: { QueryCostPage: Broken }, initialRoute: Broken }),
  });
  await loadModuleJs('broken');
  const lowerRoot = memberRootFor('below', 'RILOM');
  const { rerender } = await render(<View>{[lowerRoot]}</View>);
  await rerender(<View>{[lowerRoot, rootOf('above', 'moduleName=broken')]}</View>);
  expect(frontService().launch.moduleName).toBe('broken');
  await rerender(<View>{[lowerRoot]}</View>);
  expect(frontService().launch.moduleName).toBe('Mine_ManageMember');
});

test('a preloaded service leaves the front when its height is zero, and returns when the host gives it a height', async () => {
  const [visibleRoot, preloadedRoot] = ['RILOM', 'VOMAR'].map(app =>
    rootOf(app, `moduleName=nothing&app=${app}`),
  );
  await render(<View>{[visibleRoot, preloadedRoot]}</View>);
  const [, preloadedView] = screen.container.queryAll(({ props }) => props.onClickCapture && props.onLayout);
  const setHeight = (height: number) =>
    fireEvent(preloadedView as never, 'layout', { nativeEvent: { layout: { height } } });
  expect(frontService().isEdition('VOMAR')).toBe(true);
  await setHeight(0);
  expect(frontService().isEdition('RILOM')).toBe(true);
  await setHeight(812);
  expect(frontService().isEdition('VOMAR')).toBe(true);
  await setHeight(400); // the keyboard has opened
  expect(frontService().isEdition('VOMAR')).toBe(true);
});

function DarkScreen() {
  useHeader({ background: '#202020' });
  return null;
}

test('on iOS, the status bar text is light only while the front service has a dark header', async () => {
  const setBarStyle = jest.spyOn(StatusBar, 'setBarStyle').mockReturnValue();
  serviceLoaders.dark = async () => ({ default: defineService({ routes: { QueryCostPage: DarkScreen } }) });
  await loadModuleJs('dark');
  const lowerRoot = rootOf('below', 'moduleName=dark');
  const { rerender } = await render(<View>{[lowerRoot]}</View>);
  await rerender(<View>{[lowerRoot, upperRoot]}</View>);
  await rerender(<View>{[lowerRoot]}</View>);
  await rerender(<View />);
  const barStyles = setBarStyle.mock.calls.map(([style]) => style);
  expect(barStyles).toEqual(isAndroid ? [] : ['light-content', 'default', 'light-content', 'default']);
});
