import { fireEvent, screen } from '@testing-library/react-native';
import { hostLog } from '../../playground/host/modules';
import { openService } from '../../playground/testing';
import { loadModuleJs } from './getModuleJs';

const pushLaunch = { isPush: '1' };

test.each<[moduleName: string, launch: Record<string, string>, operation: string, argument: string | null]>([
  ['QueryCost', pushLaunch, 'popView', ''],
  ['Mine_MyAccount', {}, 'popView', 'popView'],
  ['Mine_MyDoctor', {}, 'popView', 'popView'],
  ['SelfCreateMedRecord', pushLaunch, 'popView', 'popView'],
  ['Med_VisitRecord', {}, 'popView', null],
  ['Med_VisitRecord', pushLaunch, 'popView', 'popView_push'],
  ['InternetHospital', {}, 'popView', ''],
  ['InternetHospital', pushLaunch, 'popRootView', 'popView_push'],
  ['InternetHospital', { isInspectionList: '1' }, 'popRootView', 'popView'],
  ['InternetHospital', { isInternetPrescription: '1' }, 'popRootView', 'popView'],
  ['InternetHospital', { isInspectionDetail: '1' }, 'popView', 'popView'],
  ['Prescription', {}, 'popView', 'popView'],
  ['Prescription', pushLaunch, 'popView', 'popView_push'],
  ['Prescription', { app: 'TEPOM' }, 'popView', null],
  ['MedicineRecord', {}, 'popView', 'popView'],
  ['MedicineRecord', { app: 'TEPOM' }, 'popView', null],
  ['NurseService', {}, 'popView', 'popView'],
  ['NurseService', pushLaunch, 'popView', 'popView_push'],
  ['NurseService', { targetPageParams: '{"targetPage":"ServiceDetailPage"}' }, 'popView', null],
  ['Mine_NurseEvaluate', {}, 'popView', null],
])(
  '%s launched with %j closes by sending the host %s %j',
  async (moduleName, launch, operation, argument) => {
    await loadModuleJs(moduleName);
    await openService(moduleName, launch);
    const includeHiddenOptions = { includeHiddenElements: true };
    await fireEvent.press(screen.getByLabelText('返回', includeHiddenOptions));
    expect(hostLog.filter(call => /^pop/.test(call.op))).toEqual([{ op: operation, arg: argument }]);
  },
);
