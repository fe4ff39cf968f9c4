import { screen, waitFor } from '@testing-library/react-native';
import { askedOfHost, openService } from '../../../playground/testing';

const READ = 'updatePrivacyPolicyIsReadedStatus';

test.each([
  ['ServiceAgreement', '用户服务协议', '10133_1'],
  ['PrivacyPolicy', '隐私政策', '10133_2'],
])('%s shows its document, and the host hears that it was read', async (service, title, code) => {
  await openService(service, { app: 'VOMAR' });
  await screen.findByText(title);
  await waitFor(() => expect(askedOfHost(READ)).toEqual([code]));
});

test('in the RILOM edition nothing is noted down', async () => {
  await openService('PrivacyPolicy', { app: 'RILOM' });
  await waitFor(() => expect(screen.queryByLabelText('正在加载')).toBeNull());
  expect(askedOfHost('signParams')).toHaveLength(1);
  expect(askedOfHost(READ)).toEqual([]);
});
