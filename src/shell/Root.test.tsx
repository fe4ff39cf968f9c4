import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BackHandler, View } from 'react-native';
import { hostEmit } from '../../playground/host/modules';
import { askedOfHost, press } from '../../playground/testing';
import { platform } from '../trelliskit/device/platform';
import { ask } from '../trelliskit/overlay';
import { changes } from '../trelliskit/request/changes';
import { screensOf } from '../trelliskit/screens/lazy';
import { defineService } from '../trelliskit/screens/service';
import { Api, deffines, startSession, variables } from '../trelliskit/session';
import { AppCode } from '../trelliskit/session/editions';
import { useBottomRoom } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { loadModuleJs } from './getModuleJs';
import { Root, Stage } from './Root';
import { services } from './services';

// The launches of these tests lack much that a host would be warned of.
beforeEach(() => void jest.spyOn(console, 'warn').mockReturnValue());

const host = { homeStr: 'http://home', msaHost: 'http://platform/x/x/offline' };

test('a launch starts from nothing, a redraw goes on with what there is', async () => {
  const launch = { ...host, moduleName: 'nothing', hospitalNo: '731904', app: AppCode.RILOM };
  await render(<Root {...launch} />);
  expect(variables).toEqual(launch);
  expect(Api).toEqual({
    Getcliniccharges:
      'http://home/proc/getcliniccharges?plat=RN&partner=qv100000&format=json&hospitalNo=731904',
    GetclinicchargesVersion: '1.0.0',
  });
  variables.patientName = 'left by a screen';
  await screen.rerender(<Root {...launch} />);
  expect(variables.patientName).toBe('left by a screen');
  await screen.rerender(<Root {...launch} app={AppCode.VOMAR} />);
  expect(variables.patientName).toBeUndefined();
  expect(deffines.HospitalName).toBe('VOMAR医院');
});

const Late = () => <Text>到了</Text>;

test("a service whose first screen's code has not come opens, and asks for it again", async () => {
  const load = jest
    .fn(async () => ({ QueryCostPage: Late }))
    .mockRejectedValueOnce(new Error('Loading chunk 7 failed'));
  const service = defineService({ routes: { QueryCostPage: screensOf(load)('QueryCostPage') } });
  services.late = async () => ({ default: service });
  await loadModuleJs('late');
  await render(<Root {...host} moduleName="late" />);
  await screen.findByText('到了');
});

test('a name without a service can be closed', async () => {
  await render(<Root moduleName="bindcard" />);
  await fireEvent.press(screen.getByLabelText('返回'));
  expect(askedOfHost('popView')).toEqual(['popView']);
});

test.each([
  {},
  { moduleName: 10110, app: null, hospitalNo: {} },
  { moduleName: 'toString', memberList: '[{' },
])('odd launch parameters never keep the root from starting', async launch => {
  await render(<Root {...launch} />);
  expect(screen.getByLabelText('返回')).toBeTruthy();
});

type Element = ReturnType<typeof screen.getByText>;

/** As on a phone, the views around the touched one hear of it, and may take the touch. */
function isTaken(touched: Element | null | undefined, pageY = 0): boolean {
  const event = { nativeEvent: { pageX: 0, pageY, timestamp: 0 } };
  return (
    !!touched && (isTaken(touched.parent, pageY) || !!touched.props.onStartShouldSetResponderCapture?.(event))
  );
}

test('of two roots, the one that the user touches is the one that runs', async () => {
  await render(
    <View>
      <Root {...host} moduleName="first" app={AppCode.TIGAM} />
      <Root {...host} moduleName="second" app={AppCode.VOMAR} />
    </View>,
  );
  expect(variables.moduleName).toBe('second');
  isTaken(screen.getAllByLabelText('返回')[0]);
  expect(variables.moduleName).toBe('first');
  expect(Api.Getcliniccharges).toContain('http://home');
});

test('a second tap never reaches the button that a dialog covers by then, or has covered', async () => {
  await render(
    <Stage session={startSession({})}>
      <Text>实人认证</Text>
    </Stage>,
  );
  const button = screen.getByText('实人认证');
  expect(isTaken(button, 100)).toBe(false);
  await act(async () => void ask({ text: '是否继续？' }));
  expect(isTaken(button, 200)).toBe(true);
  expect(isTaken(screen.getByText('确定'), 400)).toBe(false);
  await fireEvent.press(screen.getByText('确定'));
  expect(isTaken(button, 400)).toBe(true);
});

test('a service that another one covers asks nothing and draws nothing new until it is seen again', async () => {
  const platform = { msaHost: `http://host/platform/${AppCode.RILOM}/covered/normal`, hospitalNo: 'x' };
  const below = <Root {...platform} key="below" moduleName="Mine_ManageMember" app={AppCode.RILOM} />;
  const above = <Root {...host} key="above" moduleName="nothing" app={AppCode.VOMAR} />;
  const { rerender } = await render(<View>{below}</View>);
  await screen.findByText('林知夏');
  await rerender(<View>{[below, above]}</View>);
  const asked = askedOfHost('signParams').length;
  await act(async () => changes.note());
  expect(askedOfHost('signParams')).toHaveLength(asked);
  expect(screen.getByText('就诊人列表')).toBeTruthy();
  await rerender(<View>{[below]}</View>);
  await waitFor(() => expect(askedOfHost('signParams')).toHaveLength(asked + 1));
  expect(deffines.HospitalName).toBe('RILOM');
});

test("the back key on a service's first screen goes to the host, and moves nothing in the service below", async () => {
  const leave = jest.spyOn(BackHandler, 'exitApp').mockReturnValue();
  const rilom = { msaHost: `http://host/platform/${AppCode.RILOM}/back-key/normal`, hospitalNo: 'x' };
  const below = <Root {...rilom} key="below" moduleName="Mine_ManageMember" app={AppCode.RILOM} />;
  const above = <Root {...host} key="above" moduleName="nothing" app={AppCode.VOMAR} />;
  const { rerender } = await render(<View>{below}</View>);
  await press('添加就诊人');
  await screen.findByLabelText('姓名');
  await rerender(<View>{[below, above]}</View>);
  await act(async () => hostEmit('hardwareBackPress'));
  expect(screen.getByLabelText('姓名')).toBeTruthy();
  expect(leave).toHaveBeenCalledTimes(platform === 'android' ? 1 : 0);
});

test('lists and records that the host has made anew with the same content change nothing', async () => {
  const launch = { ...host, moduleName: 'nothing' };
  await render(<Root {...launch} memberList={[{ pid: 'p1' }]} />);
  variables.patientName = 'left by a screen';
  await screen.rerender(<Root {...launch} memberList={[{ pid: 'p1' }]} />);
  expect(variables.patientName).toBe('left by a screen');
  await screen.rerender(<Root {...launch} memberList={[{ pid: 'p2' }]} />);
  expect(variables.patientName).toBeUndefined();
});

const Foot = () => <Text>{`${useBottomRoom()} below`}</Text>;

test("nothing stands behind an Android device's own buttons, whose height the host tells", async () => {
  await render(
    <Stage session={startSession({ navBarHeight: '48' })}>
      <Foot />
    </Stage>,
  );
  expect(screen.getByText(platform === 'android' ? '48 below' : '0 below')).toBeTruthy();
});
