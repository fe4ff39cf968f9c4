import { fireEvent, screen } from '@testing-library/react-native';
import { hostLog } from '../../playground/host/modules';
import { openService } from '../../playground/testing';
import { loadModuleJs } from './getModuleJs';

const push = { isPush: '1' };

test.each<[moduleName: string, launch: Record<string, string>, op: string, word: string | null]>([
  ['QueryCost', push, 'popView', ''],
  ['Mine_MyAccount', {}, 'popView', 'popView'],
  ['Mine_MyDoctor', {}, 'popView', 'popView'],
  ['SelfCreateMedRecord', push, 'popView', 'popView'],
  ['Med_VisitRecord', {}, 'popView', ''],
  ['Med_VisitRecord', push, 'popView', 'popView_push'],
  ['InternetHospital', {}, 'popView', ''],
  ['InternetHospital', push, 'popRootView', 'popView_push'],
  ['InternetHospital', { isInspectionList: '1' }, 'popRootView', 'popView'],
  ['InternetHospital', { isInternetPrescription: '1' }, 'popRootView', 'popView'],
  ['InternetHospital', { isInspectionDetail: '1' }, 'popView', 'popView'],
  ['Prescription', {}, 'popView', 'popView'],
  ['Prescription', push, 'popView', 'popView_push'],
  ['Prescription', { app: 'TEPOM' }, 'popView', null],
  ['MedicineRecord', {}, 'popView', 'popView'],
  ['MedicineRecord', { app: 'TEPOM' }, 'popView', null],
  ['NurseService', {}, 'popView', 'popView'],
  ['NurseService', push, 'popView', 'popView_push'],
  ['NurseService', { targetPageParams: '{"targetPage":"ServiceDetailPage"}' }, 'popView', null],
  ['Mine_NurseEvaluate', {}, 'popView', null],
])('%s launched with %j closes by sending the host %s %j', async (moduleName, launch, op, word) => {
  await loadModuleJs(moduleName);
  await openService(moduleName, launch);
  const behindConsent = { includeHiddenElements: true };
  await fireEvent.press(screen.getByLabelText('返回', behindConsent));
  expect(hostLog.filter(call => /^pop/.test(call.op))).toEqual([{ op, arg: word }]);
});
