import { fireEvent, screen } from '@testing-library/react-native';
import { mockResponse, openService } from '../../../playground/testing';

test("opens a department's introduction when its heading is pressed", async () => {
  await openService('10109', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('内科'));
  await screen.findByText(/医学博士/);
});

test('shows introductions of doctors but not of departments in FOSKU', async () => {
  await openService('10109', { app: 'FOSKU' });
  await screen.findByText('内科');
  expect(screen.queryByText('科室介绍')).toBeNull();
  const [doctorNameElement] = screen.getAllByText('沈怀瑾');
  if (doctorNameElement) await fireEvent.press(doctorNameElement);
  await screen.findByText('主任医师');
});

test('renders only the first departments of a large hospital initially', async () => {
  const districtDeptVos = Array.from({ length: 80 }, (_, index) => ({ name: `第${index + 1}科` }));
  mockResponse('/getdoctorintro', { errCode: '0', data: [{ districtName: '本部', districtDeptVos }] });
  await openService('10109', { app: 'RILOM' });
  await screen.findByText('第1科');
  expect(screen.getAllByText(/^第\d+科$/).length).toBeLessThan(20);
});
