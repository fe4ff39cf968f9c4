import type { MemberInfo } from '../patients';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { Measurement } from './measurement';
import type { HealthRecordItem } from './overview/HealthRecordsList';

export { measurementEndpoints } from './endpoints';

/** Whose measurements a screen is about. */
export interface Measured {
  patient: MemberInfo;
}

/** Whose measurements are looked at; a host that opens the screen names him in the launch record. */
type Looked = { pid?: string; name?: string } | undefined;

/** With a `record` it is changed or deleted, else a new one is made. */
export interface MeasurementEntry extends Measured {
  record?: Measurement;
  /** The newest of those before a new one. */
  last?: Measurement;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    HealthRecordPage: undefined;
    AddBloodSugarPage: MeasurementEntry;
    AddBloodPressurePage: MeasurementEntry;
    BloodPressureRecordPage: Measured;
    BloodSugarRecordPage: Measured;
    AddTemperaturePage: MeasurementEntry;
    TemperatureRecordPage: Measured;
    BindDevicePage: Measured;
    UsingHelpPage: undefined;
    /** Only to be read: of the patient of an order. */
    HealthBloodPressureRecord: Looked;
    HealthBloodSugarRecord: Looked;
    HealthTemperatureRecord: Looked;
    /** To send with an order. */
    HealthRecordsList: { pid?: string; callBack?(chosen: readonly HealthRecordItem[]): void } | undefined;
  }
}

const screen = screensOf(() => import('./screens'));

export const measurementRoutes = {
  HealthRecordPage: screensOf(() => import('./overview/HealthRecordPage'))('HealthRecordPage'),
  AddBloodSugarPage: screen('AddBloodSugarPage'),
  AddBloodPressurePage: screen('AddBloodPressurePage'),
  BloodPressureRecordPage: screen('BloodPressureRecordPage'),
  BloodSugarRecordPage: screen('BloodSugarRecordPage'),
  BindDevicePage: screen('BindDevicePage'),
  UsingHelpPage: screen('UsingHelpPage'),
  AddTemperaturePage: screen('AddTemperaturePage'),
  TemperatureRecordPage: screen('TemperatureRecordPage'),
} satisfies Routes;

/** A patient's measurements for those who care for them. */
export const healthViewRoutes = {
  HealthBloodPressureRecord: screen('HealthBloodPressureRecord'),
  HealthBloodSugarRecord: screen('HealthBloodSugarRecord'),
  HealthTemperatureRecord: screen('HealthTemperatureRecord'),
  HealthRecordsList: screen('HealthRecordsList'),
} satisfies Routes;
