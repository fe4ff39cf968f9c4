import type { Service } from '../trelliskit/service';
import { inEditions, isStaffApp } from '../trelliskit/service/editions';
import { healthHospital } from './hospital';
import type { KindName } from './kinds';

// What differs by edition and hospital.

export const measures = ({ is }: Service, kind: KindName) => kind !== 'temperature' || is('RILOM');

/** The host connects a meter for it, and what that reads is saved here. */
export const connectsMeter = ({ is }: Service, kind: KindName) =>
  kind === 'pressure'
    ? is('RILOM', 'VOMAR', 'TIGAM', 'PAVEK', 'PELOV', 'RUVEM')
    : kind === 'sugar' && is('RILOM', 'PELOV');
/** Patients have meters that send their readings to the platform by themselves: no edition has them yet. */
export const hasCloudMeters = () => false;
export const hasMeter = (service: Service, kind: KindName) =>
  connectsMeter(service, kind) || (kind === 'pressure' && hasCloudMeters());

/** Doctors and nurses only look at what patients send. */
export const sendsHealthRecords = (service: Service) => !isStaffApp(service);

/** Those who care for a patient are told how far the measurements can be relied on. */
export const warnsOfMeasurements = inEditions('RILOM_DOCTOR', 'RILOM_NURSE');

export const givesTips = inEditions('RILOM');

/** Where a measurement comes from, as records and filters say it. */
export const Source = { Any: '0', Meter: '1', User: '2', Hospital: '3' } as const;

export interface SourceFilter {
  title: string;
  code: (typeof Source)[keyof typeof Source];
  hospitalNo?: string;
}

export const everySource: SourceFilter = { title: '全部', code: Source.Any };
const byHand: SourceFilter = { title: '自己录入', code: Source.User };
const byMeter: SourceFilter = { title: '智能测量', code: Source.Meter };

/** What a list can be narrowed to; nothing for records that don't tell their source. */
export function sourcesOf({ service, is }: Service, kind: KindName): readonly SourceFilter[] {
  if (kind === 'temperature') return [];
  const { no, name } = healthHospital(service);
  const hospital = name ? [{ title: name, code: Source.Hospital, hospitalNo: no }] : [];
  const metered = kind === 'sugar' ? is('RILOM') : is('TIGAM', 'VOMAR', 'RILOM', 'NAPEL', 'PAVEK');
  const others = metered ? [byMeter] : kind === 'sugar' ? hospital : [];
  return [byHand, ...others, everySource];
}
