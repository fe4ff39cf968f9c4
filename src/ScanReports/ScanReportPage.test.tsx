import { screen } from '@testing-library/react-native';
import { openService } from '../../playground/testing';

test('opens', async () => {
  await openService('Scan_reports', { app: 'VOMAR' });
  expect(await screen.findByText('检验')).toBeTruthy();
  expect(await screen.findByText('1/45')).toBeTruthy();
});
