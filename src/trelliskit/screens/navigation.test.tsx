import { act, screen, waitFor } from '@testing-library/react-native';
import { front } from '../../../playground/host/front';
import { hostEmit } from '../../../playground/host/modules';
import { aMoment, nativeViews, openScreens, press } from '../../../playground/testing';
import { platform } from '../device/platform';
import { Button } from '../views';
import { Text } from '../views/text';
import { UNSAVED, useHeader } from './header';
import { useCloseScreen, useNavigate, usePopToTop } from './navigation';

declare module './navigation' {
  interface Screens {
    /** Test screens: a form, and a list that the form opens on top of itself. */
    TesterForm: undefined;
    TesterList: undefined;
  }
}

/**
 * The test form's navigation functions. Tests call them while the form is covered by a second screen. This simulates a
 * form that navigates after a slow request.
 */
let form: {
  closeScreen: ReturnType<typeof useCloseScreen>;
  navigate: ReturnType<typeof useNavigate>;
  popToTop: ReturnType<typeof usePopToTop>;
};

function Tester() {
  const navigate = useNavigate();
  return <Button text="填表" onPress={() => navigate('TesterForm')} />;
}
function TesterForm() {
  form = { closeScreen: useCloseScreen(), navigate: useNavigate(), popToTop: usePopToTop() };
  useHeader({ title: '表单', leaveWarning: UNSAVED });
  return <Button text="去查看" onPress={() => form.navigate('TesterList')} />;
}
const TesterList = () => <Text>列表</Text>;

/** Opens the test form, opens the test list on top of the form, and then runs `callback`. */
async function openAbove(callback: () => unknown) {
  await openScreens({ Tester, TesterForm, TesterList });
  await press('填表');
  await press('去查看');
  await screen.findByText('列表');
  await act(async () => void callback());
  await aMoment();
}

test.each([
  ['closes', () => form.closeScreen()],
  ['is replaced', () => form.navigate('Tester', undefined, { replace: true })],
])('when a covered screen %s, the screen on top stays open', async (_, callback) => {
  await openAbove(callback);
  screen.getByText('列表');
  expect(screen.queryByText('去查看', { includeHiddenElements: true })).toBeNull();
});

test('usePopToTop does nothing when called from a covered screen', async () => {
  await openAbove(() => form.popToTop());
  screen.getByText('列表');
});

test('closing a covered screen does not dismiss a dialog on the screen on top', async () => {
  await openAbove(() => {
    front().showDialog({ text: '确定删除吗？' });
    form.closeScreen();
  });
  screen.getByText('确定删除吗？');
});

test('keeps a toast that is shown just before navigating', async () => {
  await openAbove(() => {
    front().toast('已保存');
    form.navigate('Tester');
  });
  screen.getByText('已保存');
});

test('hides an older toast when its screen closes', async () => {
  await openAbove(() => front().toast('请填写姓名'));
  const now = Date.now();
  jest.spyOn(Date, 'now').mockReturnValue(now + 1000);
  await act(async () => form.closeScreen('TesterList'));
  jest.restoreAllMocks();
  await waitFor(() => expect(screen.queryByText('请填写姓名')).toBeNull());
});

test('a form with unsaved input disables swipe-back on iOS, and prompts on the Android back key only when focused', async () => {
  await openAbove(() => hostEmit('hardwareBackPress'));
  if (platform === 'ios') return expect(nativeViews('RNSScreen')[1]?.props.gestureEnabled).toBe(false);
  expect(screen.queryByText('列表')).toBeNull();
  expect(screen.queryByText(UNSAVED)).toBeNull();
  await act(async () => hostEmit('hardwareBackPress'));
  await screen.findByText(UNSAVED);
});
