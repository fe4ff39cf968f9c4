import { frontService } from '../../../playground/host/frontService';
import { hostLog, nativeModules } from '../../../playground/host/modules';
import { startService } from '../../shell/startService';
import { closeHostReportViewer, closeOrReturnToPush } from './closeService';

test.each([
  ['popView_push', [1, '1', true, '2026-12-25']],
  ['popView', [undefined, null, '', 0, '0', false]],
])(
  '`closeOrReturnToPush` sends the host "%s" when `isPush` is one of %j',
  (popViewArgument, isPushValues) => {
    for (const isPush of isPushValues) {
      startService({ isPush });
      closeOrReturnToPush(frontService(), 'popView');
      expect(hostLog.at(-1)).toEqual({ op: 'popView', arg: popViewArgument });
    }
  },
);

test("closes the iOS host's report browser if there is one, and otherwise closes the service normally", () => {
  const operateNative = jest.fn();
  nativeModules.LookMedicalReportViewController = { operateNative };
  closeHostReportViewer(frontService());
  expect(operateNative).toHaveBeenCalledWith('popView', 'popView');
  nativeModules.LookMedicalReportViewController = undefined;
  closeHostReportViewer(frontService());
  expect(hostLog.at(-1)).toEqual({ op: 'popView', arg: 'popView' });
});
