import { busy } from '../trelliskit/overlay';
import { type Answer, call } from '../trelliskit/request';
import { send } from '../trelliskit/request/send';
import { dayOf, dayText } from '../trelliskit/rules/dates';
import { eachOf } from '../trelliskit/rules/json';
import { type Page, pageOf } from '../trelliskit/screens/load';
import { launchText, pause, variables } from '../trelliskit/session';
import type { KindName } from './kinds';
import { type Measurement, readPressure, readSugar, readTemperature } from './measurement';
import { measurements } from './operations';
import { everySource, healthHospital, type Source, type SourceFilter } from './rules';
import { firstDayOf, type Span } from './times';

interface Filter {
  span: Span;
  source: SourceFilter;
}

interface Requests {
  /** A member's last measurements, in the order in which they are drawn. */
  latest(pid: string): Promise<Answer<Measurement[]>>;
  /** One page of what a member has measured; all of it without a filter, as those ask who care for a patient. */
  page(pid: string, page: number, filter?: Filter): Promise<Answer<Page<Measurement>>>;
  /** Adds a measurement, which `look` would show in its list, or changes the one whose `id` it has. */
  save(pid: string, measurement: Measurement, from: SavedFrom, look: () => void): Promise<Answer<unknown>>;
  remove(id: unknown): Promise<Answer<unknown>>;
}
export type SavedFrom = typeof Source.User | typeof Source.Meter;

/** A meter's clock may run ahead: the list ends with the day, not with this minute. */
const datesOf = ({ span }: Filter) => ({
  startDate: firstDayOf(span),
  endDate: `${dayText(dayOf(new Date()))} 23:59`,
});

/** How the platform is asked for each kind. */
export const requests: Record<KindName, Requests> = {
  pressure: {
    latest(pid) {
      const { userId } = variables;
      return call(measurements.GetBloodPressureInfo, { pid, userId }, { read: eachOf(readPressure) });
    },
    page(pid, currentPage, filter) {
      const { userId } = variables;
      const { code: dataResource } = filter?.source ?? everySource;
      const fields = { pid, userId, dataResource, ...(filter && datesOf(filter)), currentPage };
      return call(measurements.GetBloodPressureByPage, fields, { read: pageOf(readPressure) });
    },
    save(pid, { id, time, values }, dataResource, look) {
      const { app, userId } = variables;
      const [systolicPressureVal, diastolicPressureVal, pulse] = values;
      const fields = {
        ...{ app, pid, userId, diastolicPressureVal, systolicPressureVal, pulse },
        ...{ measuringTime: time, dataResource },
      };
      if (id === undefined) return send(measurements.AddBloodRessure, fields, { look });
      return send(measurements.UpdateBloodPressure, { ...fields, bloodPressureId: id });
    },
    remove: bloodPressureId =>
      send(measurements.DeleteBloodPressure, { app: variables.app, bloodPressureId }),
  },

  sugar: {
    latest(pid) {
      const { userId } = variables;
      return call(measurements.GetBloodSugarInfo, { pid, userId }, { read: eachOf(readSugar) });
    },
    page(pid, currentPage, filter) {
      const { userId } = variables;
      const source = filter?.source ?? { ...everySource, hospitalNo: launchText('hospitalNo') };
      const { code: dataResource, hospitalNo = '' } = source;
      const fields = { pid, userId, dataResource, hospitalNo, ...(filter && datesOf(filter)), currentPage };
      return call(measurements.GetBloodSugarByPage, fields, { read: pageOf(readSugar) });
    },
    save(pid, { id, time, values, point }, dataResource, look) {
      const { app, userId } = variables;
      const [bloodSugarVal] = values;
      const fields = {
        ...{ app, pid, userId, hospitalNo: healthHospital().no, bloodSugarVal },
        ...{ measuringTime: time, measuringPoint: point, dataResource },
      };
      if (id === undefined) return send(measurements.AddBloodSugar, fields, { look });
      return send(measurements.UpdateBloodSugar, { ...fields, bloodSugarId: id });
    },
    remove: bloodSugarId => send(measurements.DeleteBloodSugar, { app: variables.app, bloodSugarId }),
  },

  temperature: {
    latest(pid) {
      const { userId: pUserId } = variables;
      return call(measurements.GetlatestTemperature, { pid, pUserId }, { read: eachOf(readTemperature) });
    },
    page(pid, pageNo, filter) {
      const { userId: pUserId } = variables;
      const fields = {
        ...{ pid, pUserId, ...(filter && { hospitalNo: healthHospital().no }) },
        ...{ timeFlag: filter?.span.code ?? '', pageNo, pageSize: 20 },
      };
      return call(measurements.GetTemperaturebypage, fields, { read: pageOf(readTemperature) });
    },
    save(pid, { id, time, values }, _, look) {
      const { app, userId: pUserId } = variables;
      const [value] = values;
      const fields = { app, pid, pUserId, hospitalNo: healthHospital().no, value, measureTime: time };
      if (id === undefined) return send(measurements.AddTemperature, fields, { look });
      return send(measurements.UpdateTemperature, { ...fields, temperatureId: id });
    },
    remove(temperatureId) {
      const { app, userId: pUserId } = variables;
      return send(measurements.DeleteTemperature, { app, pUserId, temperatureId });
    },
  },
};

/** The platform takes a moment to show a change in its lists, which load anew as soon as they are in front. */
export const settle = () => busy(() => pause(800), '正在提交');
