import { screen } from '@testing-library/react-native';
import { openService } from '../../../playground/testing';

test('members show with their documents, cards and verification', async () => {
  await openService('Mine_ManageMember', { app: 'VOMAR' });
  expect(await screen.findByText('林知夏')).toBeTruthy();
  expect(screen.getByText('成员列表')).toBeTruthy();
  expect(screen.getByText('110************029')).toBeTruthy();
  expect(screen.getByText('已认证')).toBeTruthy();
});
