import type { Service } from '../trelliskit/service';
import { inEditions, isStaffApp } from '../trelliskit/service/editions';
import { launchHospitalOf } from './hospital';
import type { MeasurementKindName } from './kinds';

export const isKindAvailable = ({ isEdition }: Service, kind: MeasurementKindName) =>
  kind !== 'temperature' || isEdition('RILOM');

/**
 * Whether the host can connect a Bluetooth meter for this kind of measurement. The host passes the meter's readings to
 * `EntryPage`, which saves them.
 */
export function hasBluetoothMeter({ isEdition }: Service, kind: MeasurementKindName): boolean {
  if (kind === 'pressure') return isEdition('RILOM', 'VOMAR', 'TIGAM', 'PAVEK', 'PELOV', 'RUVEM');
  return kind === 'sugar' && isEdition('RILOM', 'PELOV');
}
/** Whether patients have meters that send readings directly to the platform. No edition has such meters yet. */
export const hasCloudMeters = () => false;
export const hasMeter = (service: Service, kind: MeasurementKindName) =>
  hasBluetoothMeter(service, kind) || (kind === 'pressure' && hasCloudMeters());

/**
 * Whether the user can send health records to doctors and nurses. In a staff app, the user can only view the records.
 */
export const canSendHealthRecords = (service: Service) => !isStaffApp(service);

/** Whether staff see a notice that the patient's measurements are for reference only. */
export const hasReferenceOnlyNotice = inEditions('RILOM_DOCTOR', 'RILOM_NURSE');

export const hasEntryTips = inEditions('RILOM');

/** Codes for the source of a measurement, used in records and filters. */
export const MeasurementSource = { Any: '0', Meter: '1', User: '2', Hospital: '3' } as const;

export interface SourceFilter {
  title: string;
  code: (typeof MeasurementSource)[keyof typeof MeasurementSource];
  hospitalNo?: string;
}

export const allSourcesFilter: SourceFilter = { title: '全部', code: MeasurementSource.Any };
const manualFilter: SourceFilter = { title: '自己录入', code: MeasurementSource.User };
const meterFilter: SourceFilter = { title: '智能测量', code: MeasurementSource.Meter };

/**
 * Returns the filters that select measurements by source. Only blood pressure and blood sugar records have a source, so
 * the other kinds have no filters.
 */
export function sourceFiltersOf(
  { service, isEdition }: Service,
  kind: MeasurementKindName,
): readonly SourceFilter[] {
  if (kind !== 'pressure' && kind !== 'sugar') return [];
  const hasMeterFilter =
    kind === 'sugar' ? isEdition('RILOM') : isEdition('TIGAM', 'VOMAR', 'RILOM', 'NAPEL', 'PAVEK');
  if (hasMeterFilter) return [manualFilter, meterFilter, allSourcesFilter];
  const { hospitalNo, name } = launchHospitalOf(service);
  if (kind === 'sugar' && name) {
    const hospitalFilter = { title: name, code: MeasurementSource.Hospital, hospitalNo };
    return [manualFilter, hospitalFilter, allSourcesFilter];
  }
  return [manualFilter, allSourcesFilter];
}
