import { fireEvent, screen } from '@testing-library/react-native';
import { openService } from '../../../playground/testing';

test('a department introduces itself', async () => {
  await openService('10109', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('内科'));
  await screen.findByText(/医学博士/);
});

test('FOSKU introduces only its doctors', async () => {
  await openService('10109', { app: 'FOSKU' });
  await screen.findByText('内科');
  expect(screen.queryByText('科室介绍')).toBeNull();
  const [doctor] = screen.getAllByText('沈怀瑾');
  if (doctor) await fireEvent.press(doctor);
  await screen.findByText('主任医师');
});
