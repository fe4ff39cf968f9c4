import { AppCode } from '../service/editions';
import { CheckServiceTool } from './checkService';

test.each([
  ['InternetHospital', AppCode.RILOM, '10049'],
  ['InternetHospital', AppCode.RILOM_DOCTOR, '10120'],
  ['Scan_reports', AppCode.VOMAR, '10041'],
  ['10074', AppCode.VOMAR, '10074'],
  ['bindCard', AppCode.VOMAR, ''],
  ['toString', AppCode.VOMAR, ''],
])('maps the service %s in app %s to the service code "%s"', (name, app, code) => {
  expect(CheckServiceTool.transformModuleNameToServiceCode(name, app)).toBe(code);
});
