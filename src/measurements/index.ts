import type { MemberInfo } from '../patients';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { Measurement } from './measurement';
import type { HealthRecordItem } from './overview/HealthRecordsList';

export { measurementEndpoints } from './endpoints';

export interface PatientParams {
  patient: MemberInfo;
}

/**
 * Route parameters that identify the patient on a read-only measurement screen. If `pid` is omitted, the screen uses
 * the `pid` launch parameter.
 */
type PatientIdParams = { pid?: string; name?: string } | undefined;

/**
 * Parameters of a screen for entering a measurement. If `record` is set, the screen edits or deletes that record.
 * Otherwise the screen adds a new record.
 */
export interface MeasurementEntryParams extends PatientParams {
  record?: Measurement;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    HealthRecordPage: undefined;
    AddBloodSugarPage: MeasurementEntryParams;
    AddBloodPressurePage: MeasurementEntryParams;
    BloodPressureRecordPage: PatientParams;
    BloodSugarRecordPage: PatientParams;
    AddTemperaturePage: MeasurementEntryParams;
    TemperatureRecordPage: PatientParams;
    BindDevicePage: PatientParams;
    UsingHelpPage: undefined;
    /** The next three screens show a patient's measurements read-only. */
    HealthBloodPressureRecord: PatientIdParams;
    HealthBloodSugarRecord: PatientIdParams;
    HealthTemperatureRecord: PatientIdParams;
    /**
     * Lists the kinds of a patient's health records, such as blood pressure, for the patient to share or for staff to
     * view.
     */
    HealthRecordsList: { pid?: string; callBack?(selected: readonly HealthRecordItem[]): void } | undefined;
  }
}

const screen = lazyScreens(() => import('./screens'));

export const measurementRoutes = {
  HealthRecordPage: lazyScreens(() => import('./overview/HealthRecordPage'))('HealthRecordPage'),
  AddBloodSugarPage: screen('AddBloodSugarPage'),
  AddBloodPressurePage: screen('AddBloodPressurePage'),
  BloodPressureRecordPage: screen('BloodPressureRecordPage'),
  BloodSugarRecordPage: screen('BloodSugarRecordPage'),
  BindDevicePage: screen('BindDevicePage'),
  UsingHelpPage: screen('UsingHelpPage'),
  AddTemperaturePage: screen('AddTemperaturePage'),
  TemperatureRecordPage: screen('TemperatureRecordPage'),
} satisfies Routes;

/** Read-only views of a patient's measurements, and the screen for sharing them with doctors and nurses. */
export const healthViewRoutes = {
  HealthBloodPressureRecord: screen('HealthBloodPressureRecord'),
  HealthBloodSugarRecord: screen('HealthBloodSugarRecord'),
  HealthTemperatureRecord: screen('HealthTemperatureRecord'),
  HealthRecordsList: screen('HealthRecordsList'),
} satisfies Routes;
