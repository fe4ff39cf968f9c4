import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostEmit } from '../../../playground/host/modules';
import { askedOfHost, openService } from '../../../playground/testing';

test('members show with their documents, cards and verification', async () => {
  await openService('Mine_ManageMember', { app: 'VOMAR' });
  expect(await screen.findByText('林知夏')).toBeTruthy();
  expect(screen.getByText('成员列表')).toBeTruthy();
  expect(screen.getByText('110************029')).toBeTruthy();
  expect(screen.getByText('已认证')).toBeTruthy();
});
