import { frontService } from '../../../playground/host/frontService';
import { hostLog } from '../../../playground/host/modules';
import { deviceOS } from '../device/platform';
import { host } from '../host';
import { chatFromNewOrder, chatFromOrder, EnteredFrom, enterRoom, openEvaluation } from './chat';

const order = {
  furthConsultOrderId: 'c1',
  doctorUserName: '周明远',
  profession: '主任医师',
  headIcon: 'http://a',
};
const booking = { payAmount: '30', headIcon: 'http://a', pid: 'p1' };

test.each([
  [
    () => enterRoom(frontService(), chatFromOrder(order)),
    'rongSubsequent',
    'RongCloudDemo',
    { ...order, doctorName: '周明远', userTitle: '主任医师', consultBillId: 'c1', isPayStatus: '0' },
    5,
  ],
  [
    () => enterRoom(frontService(), chatFromNewOrder(booking, 'c2', 'd1'), EnteredFrom.Booking),
    'rongSubsequent',
    'RongCloudDemo',
    { ...booking, price: '30', status: '20', consultBillId: 'c2', dUserId: 'd1', isPayStatus: '1' },
    3,
  ],
  [
    () => openEvaluation(frontService(), { ...order, consultBillId: 'c1' }),
    'patient_vote',
    'RevisitEvaluate',
    order,
    5,
  ],
])(
  'passes the order to the host in the format for iOS or Android (%#)',
  (openChat, androidCallName, openPage, expectedChat, activityType) => {
    openChat();
    const { op, arg } = hostLog.at(-1) ?? {};
    if (deviceOS === 'ios') {
      expect(op).toBe('OpenRongCloudVC');
      expect(arg).toEqual({ message: 'demo', openPage, chatModel: expect.objectContaining(expectedChat) });
    } else {
      expect(op).toBe(androidCallName);
      expect(JSON.parse(String(arg))).toMatchObject({ ...expectedChat, activityType });
    }
  },
);

test('opens the chat room with the generic host call when the host has no RnPushNative module', () => {
  jest.replaceProperty(host.modules, 'RnPushNative', undefined);
  enterRoom(frontService(), chatFromOrder(order));
  expect(hostLog.at(-1)).toMatchObject({ op: 'rongSubsequent', arg: expect.stringContaining('c1') });
});
