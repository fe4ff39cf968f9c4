import { type Fields, listOf, recordParser, textOf } from '../rules/json';
import { AppCode } from '../service/editions';
import { operationsOf } from '../service/endpoints';
import { settingEndpoints } from '../service/kitEndpoints';
import type { Service } from '.';

const settingOperations = operationsOf(settingEndpoints);

/**
 * Maps service names to the platform's service codes. The services listed in `numericServiceNames` and
 * `internetHospitalServices` below are handled separately, in `transformModuleNameToServiceCode`.
 */
const serviceCodes: Record<string, string> = {
  Scan_reports: '10041',
  PatientCounseling: '10011',
  MedicationGuide: '10026',
  InHosNotice: '10046',
  TigamOutHosBringMedical: '10048',
  QuickPatientCounseling: '10117',
  FollowAfterDiagnosis: '10090',
  TigamPharmacistConsult: '10143',
  TigamNurseConsult: '10156',
  MRPrint: '000006',
  BreastConsult: '10125',
  BreastConsultNo: '10125',
  BreastConsultNo_10141: '10141',
  CheckAppointment: '10036',
  ReexamAppointment: '10088',
};
const numericServiceNames =
  '10090 10141 10126 10074 10164 10148 10076 10129 10167 10106 10150 10070 10157 10113'.split(' ');
const internetHospitalServices =
  'InternetHospital Prescription MedicineRecord NurseService Mine_NurseEvaluate AfterClinicalGuidelines'.split(
    ' ',
  );

export const CheckServiceTool = {
  /**
   * Returns the platform's code for a service. No request uses this function: a request's `serviceCode` is the launch
   * parameter of that name, or a constant.
   */
  transformModuleNameToServiceCode(name: string, app: unknown): string {
    if (internetHospitalServices.includes(name)) return app === AppCode.RILOM ? '10049' : '10120';
    if (numericServiceNames.includes(name)) return name;
    return Object.hasOwn(serviceCodes, name) ? (serviceCodes[name] ?? '') : '';
  },

  /**
   * Asks the platform whether a hospital offers a service in this app. Returns a result whose `data` is true or false.
   * If the request fails, returns the failed result unchanged.
   */
  async check({ launch, launchText, call, host, busy }: Service, hospitalNo: string, serviceCode: string) {
    const { app, plat } = launch;
    const appVersion = (await host.callAsync('getAppVersion')) || launchText('appVersion');
    const requestFields = { appCode: app, appVersion, hospitalNo, plat, serviceCode };
    const result = await busy(call(settingOperations.checkhospitalappservice, requestFields));
    return result.ok ? { ...result, data: String(result.data) === '1' } : result;
  },
};

export const HospitalConfig = {
  /**
   * Loads `bindMode`, the hospital's setting for how patient cards are bound to accounts. Callers use this setting to
   * choose the endpoint that lists an account's patients.
   */
  gethospbindmode: ({ call }: Service, hospitalNo: string) =>
    call(settingOperations.gethospbindmode, { hospitalNo }, { parse: recordParser({ bindMode: textOf }) }),

  /** Loads the account's patients at a hospital. Use this request when the hospital's `bindMode` setting is "2". */
  querypatientinfolist: ({ launch, call }: Service, hospitalNo: string) => {
    const { app: appCode, userId } = launch;
    const requestFields = { appCode, hospitalNo, userId };
    return call(settingOperations.querypatientinfolist, requestFields, { parse: listOf<Fields> });
  },
};
