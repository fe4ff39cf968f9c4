import { fireEvent, screen } from '@testing-library/react-native';
import { askedOfHost, openScreens } from '../../../playground/testing';
import { useOpen } from '../../trelliskit/screens/navigation';
import { Button } from '../../trelliskit/views';
import { reportEndpoints, reportRoutes } from '..';

const report = { hospitalNo: 'ELSEWHERE', patientId: 'P', reportType: '1', existFlag: '0' };
const records = [
  { ...report, reportName: '血常规' },
  { ...report, reportName: '肝功能' },
];

function Visits() {
  const open = useOpen();
  return <Button text="打开" press={() => open('Scanreport', { records, index: 1 })} />;
}

test('any service opens reports, of whichever hospital they are', async () => {
  await openScreens({ Tester: Visits, ...reportRoutes }, [reportEndpoints], { app: 'KILEP' });
  await fireEvent.press(screen.getByText('打开'));
  expect(await screen.findByText('2/2')).toBeTruthy();
  expect(askedOfHost('signParams')).toEqual([expect.objectContaining({ hospitalNo: 'ELSEWHERE' })]);
});
