import { act, screen, waitFor } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import { hostEmit } from '../../../playground/host/modules';
import { nativeViews, openScreens, press, waitBriefly } from '../../../playground/testing';
import { deviceOS } from '../device/platform';
import { Button } from '../views';
import { Text } from '../views/text';
import { UNSAVED_WARNING, useHeader } from './header';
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
let formNavigation: {
  closeScreen: ReturnType<typeof useCloseScreen>;
  navigate: ReturnType<typeof useNavigate>;
  popToTop: ReturnType<typeof usePopToTop>;
};

function Tester() {
  const navigate = useNavigate();
  return <Button text="填表" onPress={() => navigate('TesterForm')} />;
}
function TesterForm() {
  formNavigation = { closeScreen: useCloseScreen(), navigate: useNavigate(), popToTop: usePopToTop() };
  useHeader({ title: '表单', leaveWarning: UNSAVED_WARNING });
  return <Button text="去查看" onPress={() => formNavigation.navigate('TesterList')} />;
}
const TesterList = () => <Text>列表</Text>;

/** Opens the test form, opens the test list on top of the form, and then runs `callback`. */
async function runWithFormCovered(callback: () => unknown) {
  await openScreens({ Tester, TesterForm, TesterList });
  await press('填表');
  await press('去查看');
  await screen.findByText('列表');
  await act(async () => void callback());
  await waitBriefly();
}

test.each([
  ['closes', () => formNavigation.closeScreen()],
  ['is replaced', () => formNavigation.navigate('Tester', undefined, { replace: true })],
])('when a covered screen %s, the screen on top stays open', async (_, callback) => {
  await runWithFormCovered(callback);
  screen.getByText('列表');
  expect(screen.queryByText('去查看', { includeHiddenElements: true })).toBeNull();
});

test('usePopToTop does nothing when called from a covered screen', async () => {
  await runWithFormCovered(() => formNavigation.popToTop());
  screen.getByText('列表');
});

test('closing a covered screen does not dismiss a dialog on the screen on top', async () => {
  await runWithFormCovered(() => {
    frontService().showDialog({ text: '确定删除吗？' });
    formNavigation.closeScreen();
  });
  screen.getByText('确定删除吗？');
});

test('keeps a toast that is shown just before navigating', async () => {
  await runWithFormCovered(() => {
    frontService().toast('已保存');
    formNavigation.navigate('Tester');
  });
  screen.getByText('已保存');
});

test('hides an older toast when its screen closes', async () => {
  await runWithFormCovered(() => frontService().toast('请填写姓名'));
  const now = Date.now();
  jest.spyOn(Date, 'now').mockReturnValue(now + 1000);
  await act(async () => formNavigation.closeScreen('TesterList'));
  jest.restoreAllMocks();
  await waitFor(() => expect(screen.queryByText('请填写姓名')).toBeNull());
});

test('a form with unsaved input disables swipe-back on iOS, and prompts on the Android back key only when focused', async () => {
  await runWithFormCovered(() => hostEmit('hardwareBackPress'));
  if (deviceOS === 'ios') return expect(nativeViews('RNSScreen')[1]?.props.gestureEnabled).toBe(false);
  expect(screen.queryByText('列表')).toBeNull();
  expect(screen.queryByText(UNSAVED_WARNING)).toBeNull();
  await act(async () => hostEmit('hardwareBackPress'));
  await screen.findByText(UNSAVED_WARNING);
});
