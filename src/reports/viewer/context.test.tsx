import { fireEvent, render, screen } from '@testing-library/react-native';
import { launchParameters } from '../../../playground/launch';
import { Stage } from '../../shell/Root';
import { defineService } from '../../trelliskit/screens/service';
import { startSession, variables } from '../../trelliskit/session';
import { Button } from '../../trelliskit/views';
import { reportEndpoints, reportRoutes, useOpenReports } from '.';

const report = { hospitalNo: 'ELSEWHERE', patientId: 'P', reportType: '1', existFlag: '0' };
const records = [
  { ...report, reportName: '血常规' },
  { ...report, reportName: '肝功能' },
];

function Visits() {
  const openReports = useOpenReports();
  return <Button text="打开" press={() => openReports({ records, index: 1 })} />;
}
const Service = defineService({ endpoints: [reportEndpoints], routes: { Visits, ...reportRoutes } });

test('any service opens reports, and goes on with its own hospital afterwards', async () => {
  const launch = launchParameters(new URL('http://host/?app=KILEP'));
  await render(
    <Stage session={startSession(launch)}>
      <Service Parmas={launch} />
    </Stage>,
  );
  await fireEvent.press(screen.getByText('打开'));
  expect(await screen.findByText('2/2')).toBeTruthy();
  expect(variables.hospitalNo).toBe('ELSEWHERE');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  expect(screen.getByText('打开')).toBeTruthy();
  expect(variables.hospitalNo).toBe('KILEP');
});
