import { fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { askedOfHost } from '../../playground/testing';
import { AppCode } from '../trelliskit/editions';
import { Api, deffines, variables } from '../trelliskit/session';
import { Root } from './Root';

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

test('of two roots, the one that the user touches is the one that runs', async () => {
  await render(
    <View>
      <Root {...host} moduleName="first" app={AppCode.TIGAM} />
      <Root {...host} moduleName="second" app={AppCode.VOMAR} />
    </View>,
  );
  expect(variables.moduleName).toBe('second');
  await fireEvent(screen.getAllByLabelText('返回')[0] as never, 'startShouldSetResponderCapture');
  expect(variables.moduleName).toBe('first');
  expect(Api.Getcliniccharges).toContain('http://home');
});
