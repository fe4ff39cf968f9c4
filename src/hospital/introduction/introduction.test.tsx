import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Linking, Platform } from 'react-native';
import { hostCallArguments, openService } from '../../../playground/testing';

const isIos = Platform.OS === 'ios';

test('dials a phone number without its remark, and opens directions in a map app', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined as never);
  await openService('HospitalIntroduce', { app: 'TIGAM' });
  await fireEvent.press(await screen.findByText(/0000-0000000/));
  expect(hostCallArguments('buryPointWithInfo')).toMatchObject([
    { current_page: 'RN_HospitalIntroduce_RootPage', features: 'HospitalIntroduce' },
    { current_page: 'RN_HospitalIntroduce_Root', features: 'HospitalIntroduce' },
  ]);
  const phoneUrl = 'tel:0000-0000000';
  if (isIos) expect(hostCallArguments('callPhone')).toEqual([phoneUrl]);
  else expect(openURL).toHaveBeenCalledWith(phoneUrl);

  await fireEvent.press(screen.getByLabelText('到TIGAM医院去'));
  if (!isIos) await fireEvent.press(await screen.findByText('百度地图'));
  const operation = isIos ? 'callMap' : 'callMapWithLocation';
  await waitFor(() => expect(hostCallArguments(operation)).toHaveLength(1));
  expect(JSON.parse(String(hostCallArguments(operation)[0]))).toMatchObject({
    destination: 'TIGAM医院',
    selectedMap: isIos ? '' : 'baidu',
  });
});

test('shows no introduction in a staff edition', async () => {
  await openService('HospitalIntroduce', { app: 'RUVEM_DOCTOR' });
  await screen.findByText('暂无数据');
});

test('shows no map when the hospital has neither coordinates nor a map image', async () => {
  await openService('HospitalIntroduce', { app: 'OLVEN' });
  await screen.findByText('医院地址');
  expect(screen.queryByLabelText('到OLVEN医院去')).toBeNull();
});
