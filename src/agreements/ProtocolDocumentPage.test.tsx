import { screen, waitFor } from '@testing-library/react-native';
import { hostCallArguments, mockResponse, openService } from '../../playground/testing';
import { startService } from '../shell/startService';

const DOCUMENT_READ_OPERATION = 'updatePrivacyPolicyIsReadedStatus';

test.each([
  ['ServiceAgreement', '用户服务协议', '10133_1'],
  ['PrivacyPolicy', '隐私政策', '10133_2'],
])(
  '%s shows its document and notifies the host that it was read',
  async (moduleName, title, templateCode) => {
    await openService(moduleName, { app: 'VOMAR' });
    await screen.findByText(title);
    await waitFor(() => expect(hostCallArguments(DOCUMENT_READ_OPERATION)).toEqual([templateCode]));
  },
);

test('notifies the host that the document was read even when another service has come to the front', async () => {
  mockResponse('confirminformed', () => {
    queueMicrotask(() => startService({ userId: 'above' }));
    return { errCode: '0' };
  });
  await openService('PrivacyPolicy', { app: 'VOMAR' });
  await waitFor(() => expect(hostCallArguments(DOCUMENT_READ_OPERATION)).toEqual(['10133_2']));
});

test('does not report the document as read in the RILOM edition', async () => {
  await openService('PrivacyPolicy', { app: 'RILOM' });
  await waitFor(() => expect(screen.queryByLabelText('正在加载')).toBeNull());
  expect(hostCallArguments('signParams')).toHaveLength(1);
  expect(hostCallArguments(DOCUMENT_READ_OPERATION)).toEqual([]);
});
