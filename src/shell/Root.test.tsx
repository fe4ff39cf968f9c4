import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { frontService } from '../../playground/host/frontService';
import {
  clickByScreenReader,
  hostCallArguments,
  isTouchCaptured,
  waitBriefly,
} from '../../playground/testing';
import { phoneFiles } from '../../playground/testing/phone';
import { saveFile } from '../trelliskit/device/files';
import { deviceOS } from '../trelliskit/device/platform';
import { lazyScreens } from '../trelliskit/screens/lazy';
import { defineService } from '../trelliskit/screens/service';
import { useService } from '../trelliskit/service';
import { AppCode } from '../trelliskit/service/editions';
import { Button, useBottomInset } from '../trelliskit/views';
import { Text } from '../trelliskit/views/text';
import { loadModuleJs } from './getModuleJs';
import { Root, ServiceProvider } from './Root';
import { serviceLoaders } from './services';
import { startService } from './startService';

// These tests omit many required launch parameters, so silence the warnings about them.
beforeEach(() => {
  jest.spyOn(console, 'warn').mockReturnValue();
});

const serverUrls = { homeStr: 'http://home', msaHost: 'http://platform/x/x/offline' };

test('keeps the service on a re-render with the same launch parameters, and starts a new one when they change', async () => {
  const launch = { ...serverUrls, moduleName: 'nothing', hospitalNo: '731904', app: AppCode.RILOM };
  await render(<Root {...launch} />);
  expect(frontService().launch).toEqual(launch);
  expect(frontService().endpoints).toEqual({
    Getcliniccharges: {
      url: 'http://home/proc/getcliniccharges?plat=RN&partner=qv100000&format=json&hospitalNo=731904',
      version: '1.0.0',
    },
  });
  frontService().launch.patientName = 'left by a screen';
  await screen.rerender(<Root {...launch} />);
  expect(frontService().launch.patientName).toBe('left by a screen');
  await screen.rerender(<Root {...launch} app={AppCode.VOMAR} />);
  expect(frontService().launch.patientName).toBeUndefined();
  expect(frontService().theme.HospitalName).toBe('VOMAR医院');
});

function PatientName() {
  const { launch } = useService();
  const [name] = useState(launch.patientName);
  return <Text>{String(name)}</Text>;
}

test("removes the previous patient's screens when launched for another patient", async () => {
  serviceLoaders.patient = async () => ({
    default: defineService({ routes: { QueryCostPage: PatientName } }),
  });
  await loadModuleJs('patient');
  await render(<Root {...serverUrls} moduleName="patient" patientName="林知夏" />);
  await screen.findByText('林知夏');
  await screen.rerender(<Root {...serverUrls} moduleName="patient" patientName="周桂芳" />);
  await screen.findByText('周桂芳');
  expect(screen.queryByText('林知夏')).toBeNull();
});

test("deletes an account's saved reports from the phone when a service starts for another account", async () => {
  await saveFile('reports/1.pdf', 'JVBERi0=');
  await render(<Root {...serverUrls} moduleName="nothing" userId="first" />);
  await act(waitBriefly);
  expect(phoneFiles.size).toBe(1);
  await screen.rerender(<Root {...serverUrls} moduleName="nothing" userId="second" />);
  await waitFor(() => expect(phoneFiles.size).toBe(0));
});

const LateScreen = () => <Text>到了</Text>;

test("opens a service and retries loading its first screen's code when the first attempt fails", async () => {
  const loadScreens = jest
    .fn(async () => ({ QueryCostPage: LateScreen }))
    .mockRejectedValueOnce(new Error('Loading chunk 7 failed'));
  const service = defineService({ routes: { QueryCostPage: lazyScreens(loadScreens)('QueryCostPage') } });
  serviceLoaders.late = async () => ({ default: service });
  await loadModuleJs('late');
  await render(<Root {...serverUrls} moduleName="late" />);
  await screen.findByText('到了');
});

test('shows a working back button when moduleName matches no service', async () => {
  await render(<Root moduleName="bindcard" />);
  await fireEvent.press(screen.getByLabelText('返回'));
  expect(hostCallArguments('popView')).toEqual(['popView']);
});

test.each([
  {},
  { moduleName: 10110, app: null, hospitalNo: {} },
  { moduleName: 'toString', memberList: '[{' },
])('renders the root even when the launch parameters are missing or malformed', async launch => {
  await render(<Root {...launch} />);
  expect(screen.getByLabelText('返回')).toBeTruthy();
});

test('blocks a second tap on a button while a dialog covers it, and just after the dialog closes', async () => {
  await render(
    <ServiceProvider service={startService({})}>
      <Text>实人认证</Text>
    </ServiceProvider>,
  );
  const button = screen.getByText('实人认证');
  expect(isTouchCaptured(button, 100)).toBe(false);
  await act(async () => void frontService().showDialog({ text: '是否继续？' }));
  expect(isTouchCaptured(button, 200)).toBe(true);
  expect(isTouchCaptured(screen.getByText('确定'), 400)).toBe(false);
  await fireEvent.press(screen.getByText('确定'));
  expect(isTouchCaptured(button, 400)).toBe(true);
});

test('blocks clicks by a screen reader while a request is being sent', async () => {
  const onPress = jest.fn();
  await render(
    <ServiceProvider service={startService({})}>
      <Button text="取消订单" onPress={onPress} />
    </ServiceProvider>,
  );
  const button = screen.getByRole('button');
  await clickByScreenReader(button);
  expect(onPress).toHaveBeenCalledTimes(1);
  let hideBusy = () => {};
  await act(async () => {
    hideBusy = frontService().showBusy('正在支付');
  });
  await clickByScreenReader(button);
  expect(onPress).toHaveBeenCalledTimes(1);
  await act(async () => hideBusy());
  await clickByScreenReader(button);
  expect(onPress).toHaveBeenCalledTimes(2);
});

test('does not block taps in the front service when a covered service opens a dialog', async () => {
  const [lowerService, upperService] = [startService({}), startService({})];
  await render(
    <>
      <ServiceProvider service={lowerService} />
      <ServiceProvider service={upperService}>
        <Text>实人认证</Text>
      </ServiceProvider>
    </>,
  );
  await act(async () => void lowerService.showDialog({ text: '是否重试？' }));
  expect(isTouchCaptured(screen.getByText('实人认证'), 1000)).toBe(false);
});

test('keeps the service when the host passes new arrays and objects with the same content', async () => {
  const launch = { ...serverUrls, moduleName: 'nothing' };
  await render(<Root {...launch} memberList={[{ pid: 'p1' }]} />);
  frontService().launch.patientName = 'left by a screen';
  await screen.rerender(<Root {...launch} memberList={[{ pid: 'p1' }]} />);
  expect(frontService().launch.patientName).toBe('left by a screen');
  await screen.rerender(<Root {...launch} memberList={[{ pid: 'p2' }]} />);
  expect(frontService().launch.patientName).toBeUndefined();
});

test('on Android, hides the screen behind a dialog from screen readers, as iOS does by itself', async () => {
  await render(
    <ServiceProvider service={startService({})}>
      <Text>behind</Text>
    </ServiceProvider>,
  );
  const text = screen.getByText('behind');
  const isHidden = (view: typeof text | null): boolean =>
    !!view && (view.props.importantForAccessibility === 'no-hide-descendants' || isHidden(view.parent));
  expect(isHidden(text)).toBe(false);
  await act(async () => void frontService().showDialog({ text: 'in front' }));
  expect(isHidden(text)).toBe(deviceOS === 'android');
  await fireEvent.press(screen.getByText('确定'));
  await waitFor(() => expect(isHidden(text)).toBe(false));
});

const BottomInsetText = () => <Text>{`${useBottomInset()} below`}</Text>;

test('uses the navigation bar height from the host as the bottom inset on Android only', async () => {
  await render(
    <ServiceProvider service={startService({ navBarHeight: '48' })}>
      <BottomInsetText />
    </ServiceProvider>,
  );
  expect(screen.getByText(deviceOS === 'android' ? '48 below' : '0 below')).toBeTruthy();
});
