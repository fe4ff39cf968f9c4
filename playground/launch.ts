import type { LaunchParameters } from '../src/trelliskit/service';
import { AppCode, type Edition } from '../src/trelliskit/service/editions';
import { reportLaunch } from './platform/reportList';
import { visitLaunch } from './platform/visitList';

/** Returns the launch parameters that a host passes to the cost query service. */
const costLaunch = (hospitalNo: string): LaunchParameters => ({
  hospitalArr: JSON.stringify([{ hospitalNo, hospitalName: '示范医院' }]),
  pid: 'p-1001',
  name: '林知夏',
  patientSn: '110101199203140029',
  bindCardCount: '2',
});

/** Service-specific launch parameters, passed in addition to the common ones. */
const launchParametersByService: Record<string, (hospitalNo: string) => LaunchParameters> = {
  Scan_reports: reportLaunch,
  // Only the TEPOM edition reads `hospitalName`.
  MyFeedBack: () => ({ version: '6.0.0', hospitalName: 'TEPOM云医生' }),
  Mine_MyAccount: () => ({
    version: '6.0.0',
    deviceCode: 'phone-1',
    deviceId: 'phone-1',
    deviceModel: 'Phone',
    sysVersion: '18.0',
  }),
  Med_VisitRecord: visitLaunch,
  QueryCost: costLaunch,
  HealthRecord: hospitalNo => ({
    hospitalArr: JSON.stringify([{ hospitalNo, hospitalName: '示范医院' }]),
  }),
  TigamOutHosBringMedical: () => ({ pid: 'p-1001', name: '林知夏', bindCardFlag: '1' }),
  Prescription: () => ({ lookReportAndVisitParmas: JSON.stringify({ recipeOrderId: 'recipe-1' }) }),
  MedicineRecord: () => ({ medicalRecordId: 'record-1' }),
  MedicationGuide: () => ({ pid: 'p-1001', currentName: '林知夏' }),
  OperationState: () => ({
    pid: 'p-1001',
    patientName: '林知夏',
    idNo: '110101199203140029',
    cardCount: '2',
  }),
  HospitalIntroduce: () => ({ maplist: '高德地图-百度地图-腾讯地图' }),
};

const faceIntroduction = `<html lang="zh-CN"><meta name="viewport" content="width=device-width, initial-scale=1">
<body style="font:15px/1.7 sans-serif;padding:8px"><h3>什么是实人认证</h3>
<p>通过人脸识别确认是您本人在操作，保护您和家人的就诊信息。</p>`;

/** Builds the launch parameters from a page URL's query, filling in sample values for those that are left out. */
export function parseLaunchUrl(url: URL): Record<string, unknown> {
  const query = Object.fromEntries(url.searchParams);
  const { scenario = '', platform, ...fields } = query;
  const edition = fields.app ?? 'VOMAR';
  const app = Object.hasOwn(AppCode, edition) ? AppCode[edition as Edition] : edition;
  const hospitalNo = fields.hospitalNo ?? app.split('_')[0] ?? '';
  const userId = fields.userId ?? '10001';
  const platformUrl = `${url.origin}/platform/${encodeURIComponent(app)}/${encodeURIComponent(userId)}/${scenario || 'normal'}`;
  return {
    plat: platform === 'android' ? 'AD' : 'IP',
    ticket: 'made-up',
    msaHost: platformUrl,
    homeStr: platformUrl,
    mobile: '13800001234',
    appVersion: '6.0.0',
    face_switch: '1',
    ...launchParametersByService[fields.moduleName ?? '']?.(hospitalNo),
    face_introduce_url: `data:text/html;charset=utf-8,${encodeURIComponent(faceIntroduction)}`,
    ...fields,
    hospitalNo,
    app,
    userId,
  };
}
