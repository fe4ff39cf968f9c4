import { fireEvent, screen } from '@testing-library/react-native';
import { hostCallArguments, openScreens } from '../../../playground/testing';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Button } from '../../trelliskit/views';
import { reportEndpoints, reportRoutes } from '..';

const report = { hospitalNo: 'ELSEWHERE', patientId: 'P', reportType: '1', existFlag: '0' };
const records = [
  { ...report, reportName: '血常规' },
  { ...report, reportName: '肝功能' },
];

function ScreenWithRecords() {
  const navigate = useNavigate();
  return <Button text="打开" onPress={() => navigate('Scanreport', { records, index: 1 })} />;
}

function ScreenWithQuery() {
  const navigate = useNavigate();
  const query = { hospitalNo: 'H', patientId: 'P' };
  return <Button text="打开" onPress={() => navigate('Scanreport', { query })} />;
}

test("a service with the report routes can open the viewer, even for another hospital's reports", async () => {
  await openScreens({ Tester: ScreenWithRecords, ...reportRoutes }, [reportEndpoints], { app: 'KILEP' });
  await fireEvent.press(screen.getByText('打开'));
  expect(await screen.findByText('2/2')).toBeTruthy();
  expect(hostCallArguments('signParams')).toEqual([expect.objectContaining({ hospitalNo: 'ELSEWHERE' })]);
});

test('when the list fails to load, the user can retry or go back to the previous screen', async () => {
  const originalFetch = globalThis.fetch;
  const fetchMock = jest
    .spyOn(globalThis, 'fetch')
    .mockRejectedValue(new TypeError('Network request failed'));
  await openScreens({ Tester: ScreenWithQuery, ...reportRoutes }, [reportEndpoints], { app: 'KILEP' });
  await fireEvent.press(screen.getByText('打开'));
  await fireEvent.press(await screen.findByText('好的'));
  await fireEvent.press(await screen.findByText('打开'));
  await screen.findByText('无法链接网络，请稍候重试');
  fetchMock.mockImplementation(originalFetch);
  await fireEvent.press(screen.getByText('重新加载'));
  expect(await screen.findByText('1/45')).toBeTruthy();
  expect(hostCallArguments('popView')).toEqual([]);
});
