import type { Result } from '../trelliskit/request';
import { listParser } from '../trelliskit/rules/json';
import { type Page, pageParser } from '../trelliskit/screens/load';
import type { Service } from '../trelliskit/service';
import { pause } from '../trelliskit/service/hooks';
import { healthHospital } from './hospital';
import type { KindName } from './kinds';
import { type Measurement, readPressure, readSugar, readTemperature } from './measurement';
import { measurements } from './operations';
import { everySource, type Source, type SourceFilter } from './rules';
import { firstDayOf, lastDay, type Span } from './times';

interface Filter {
  span: Span;
  source: SourceFilter;
}

interface Requests {
  /** Loads a member's latest measurements, in the order in which the chart shows them. */
  latest(service: Service, pid: string): Promise<Result<Measurement[]>>;
  /** Loads one page of a member's measurements. `filter` narrows the results, for example by date. */
  page(service: Service, pid: string, page: number, filter?: Filter): Promise<Result<Page<Measurement>>>;
  /** Adds a measurement, or updates the measurement if it has an `id`. */
  save(
    service: Service,
    pid: string,
    measurement: Measurement,
    from: SavedFrom,
    /** Opens the measurement list, where the user can check whether an unanswered request added the measurement. */
    look: () => void,
  ): Promise<Result<unknown>>;
  remove(service: Service, id: unknown): Promise<Result<unknown>>;
}
export type SavedFrom = typeof Source.User | typeof Source.Meter;

const datesOf = ({ span }: Filter) => ({
  startDate: firstDayOf(span),
  endDate: `${lastDay()} 23:59`,
});

/** The platform requests for each kind of measurement. */
export const requests: Record<KindName, Requests> = {
  pressure: {
    latest({ launch, call }, pid) {
      const { userId } = launch;
      return call(measurements.GetBloodPressureInfo, { pid, userId }, { parse: listParser(readPressure) });
    },
    page({ launch, call }, pid, currentPage, filter) {
      const { userId } = launch;
      const { code: dataResource } = filter?.source ?? everySource;
      const fields = { pid, userId, dataResource, ...(filter && datesOf(filter)), currentPage };
      return call(measurements.GetBloodPressureByPage, fields, { parse: pageParser(readPressure) });
    },
    save({ launch, send }, pid, { id, time, values }, dataResource, openList) {
      const { app, userId } = launch;
      const [systolicPressureVal, diastolicPressureVal, pulse] = values;
      const fields = {
        ...{ app, pid, userId, diastolicPressureVal, systolicPressureVal, pulse },
        ...{ measuringTime: time, dataResource },
      };
      if (id === undefined) return send(measurements.AddBloodRessure, fields, { openList });
      return send(measurements.UpdateBloodPressure, { ...fields, bloodPressureId: id });
    },
    remove: ({ send, launch }, bloodPressureId) =>
      send(measurements.DeleteBloodPressure, { app: launch.app, bloodPressureId }),
  },

  sugar: {
    latest({ launch, call }, pid) {
      const { userId } = launch;
      return call(measurements.GetBloodSugarInfo, { pid, userId }, { parse: listParser(readSugar) });
    },
    page({ launch, launchText, call }, pid, currentPage, filter) {
      const { userId } = launch;
      const source = filter?.source ?? { ...everySource, hospitalNo: launchText('hospitalNo') };
      const { code: dataResource, hospitalNo = '' } = source;
      const fields = { pid, userId, dataResource, hospitalNo, ...(filter && datesOf(filter)), currentPage };
      return call(measurements.GetBloodSugarByPage, fields, { parse: pageParser(readSugar) });
    },
    save({ service, launch, send }, pid, { id, time, values, point }, dataResource, openList) {
      const { app, userId } = launch;
      const [bloodSugarVal] = values;
      const fields = {
        ...{ app, pid, userId, hospitalNo: healthHospital(service).no, bloodSugarVal },
        ...{ measuringTime: time, measuringPoint: point, dataResource },
      };
      if (id === undefined) return send(measurements.AddBloodSugar, fields, { openList });
      return send(measurements.UpdateBloodSugar, { ...fields, bloodSugarId: id });
    },
    remove: ({ send, launch }, bloodSugarId) =>
      send(measurements.DeleteBloodSugar, { app: launch.app, bloodSugarId }),
  },

  temperature: {
    latest({ launch, call }, pid) {
      const { userId: pUserId } = launch;
      return call(
        measurements.GetlatestTemperature,
        { pid, pUserId },
        { parse: listParser(readTemperature) },
      );
    },
    page({ service, launch, call }, pid, pageNo, filter) {
      const { userId: pUserId } = launch;
      const fields = {
        ...{ pid, pUserId, ...(filter && { hospitalNo: healthHospital(service).no }) },
        ...{ timeFlag: filter?.span.code ?? '', pageNo, pageSize: 20 },
      };
      return call(measurements.GetTemperaturebypage, fields, { parse: pageParser(readTemperature) });
    },
    save({ service, launch, send }, pid, { id, time, values }, _, openList) {
      const { app, userId: pUserId } = launch;
      const [value] = values;
      const fields = { app, pid, pUserId, hospitalNo: healthHospital(service).no, value, measureTime: time };
      if (id === undefined) return send(measurements.AddTemperature, fields, { openList });
      return send(measurements.UpdateTemperature, { ...fields, temperatureId: id });
    },
    remove({ launch, send }, temperatureId) {
      const { app, userId: pUserId } = launch;
      return send(measurements.DeleteTemperature, { app, pUserId, temperatureId });
    },
  },
};

/**
 * Shows the loading indicator briefly after a write request, to give the platform time to apply the change. Without the
 * wait, the previous screen would reload too early and show old data.
 */
export const settle = ({ busy }: Service) => busy(() => pause(800), '正在提交');
