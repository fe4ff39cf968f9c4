import type { Result } from '../trelliskit/request';
import { listParser } from '../trelliskit/rules/json';
import { type Page, pageParser } from '../trelliskit/screens/load';
import type { Service } from '../trelliskit/service';
import { pause } from '../trelliskit/service/hooks';
import { launchHospitalOf } from './hospital';
import type { MeasurementKindName } from './kinds';
import { type Measurement, parsePressure, parseSugar, parseTemperature } from './measurement';
import { measurementOperations } from './operations';
import { allSourcesFilter, type MeasurementSource, type SourceFilter } from './rules';
import { currentTimeText, type DateRange, startDateText } from './times';

interface MeasurementFilter {
  dateRange: DateRange;
  sourceFilter: SourceFilter;
}

interface KindRequests {
  /** Loads a member's latest measurements, in the order in which the chart shows them. */
  loadLatest(service: Service, pid: string): Promise<Result<Measurement[]>>;
  /** Loads one page of a member's measurements. `filter` narrows the results, for example by date. */
  loadPage(
    service: Service,
    pid: string,
    pageNo: number,
    filter?: MeasurementFilter,
  ): Promise<Result<Page<Measurement>>>;
  /** Adds a measurement, or updates the measurement if it has an `id`. */
  save(
    service: Service,
    pid: string,
    measurement: Measurement,
    source: EntrySource,
    /** Opens the measurement list, where the user can check whether an unanswered request added the measurement. */
    openList: () => void,
  ): Promise<Result<unknown>>;
  remove(service: Service, id: unknown): Promise<Result<unknown>>;
}
export type EntrySource = typeof MeasurementSource.User | typeof MeasurementSource.Meter;

const dateFieldsOf = ({ dateRange }: MeasurementFilter) => ({
  startDate: startDateText(dateRange),
  // The range ends at the time of the request. If it ended earlier, a record that the user has just moved to a later
  // time would disappear.
  endDate: currentTimeText(),
});

export const requestsByKind: Record<MeasurementKindName, KindRequests> = {
  pressure: {
    loadLatest({ launch, call }, pid) {
      const { userId } = launch;
      return call(
        measurementOperations.GetBloodPressureInfo,
        { pid, userId },
        { parse: listParser(parsePressure) },
      );
    },
    loadPage({ launch, call }, pid, currentPage, filter) {
      const { userId } = launch;
      const { code: dataResource } = filter?.sourceFilter ?? allSourcesFilter;
      const fields = { pid, userId, dataResource, ...(filter && dateFieldsOf(filter)), currentPage };
      return call(measurementOperations.GetBloodPressureByPage, fields, { parse: pageParser(parsePressure) });
    },
    save({ launch, send }, pid, { id, time, values }, dataResource, openList) {
      const { app, userId } = launch;
      const [systolicPressureVal, diastolicPressureVal, pulse] = values;
      const fields = {
        app,
        pid,
        userId,
        diastolicPressureVal,
        systolicPressureVal,
        pulse,
        measuringTime: time,
        dataResource,
      };
      if (id === undefined) return send(measurementOperations.AddBloodRessure, fields, { openList });
      return send(measurementOperations.UpdateBloodPressure, { ...fields, bloodPressureId: id });
    },
    remove: ({ send, launch }, bloodPressureId) =>
      send(measurementOperations.DeleteBloodPressure, { app: launch.app, bloodPressureId }),
  },

  sugar: {
    loadLatest({ launch, call }, pid) {
      const { userId } = launch;
      return call(
        measurementOperations.GetBloodSugarInfo,
        { pid, userId },
        { parse: listParser(parseSugar) },
      );
    },
    loadPage({ launch, launchText, call }, pid, currentPage, filter) {
      const { userId } = launch;
      const sourceFilter = filter?.sourceFilter ?? {
        ...allSourcesFilter,
        hospitalNo: launchText('hospitalNo'),
      };
      const { code: dataResource, hospitalNo = '' } = sourceFilter;
      const fields = {
        pid,
        userId,
        dataResource,
        hospitalNo,
        ...(filter && dateFieldsOf(filter)),
        currentPage,
      };
      return call(measurementOperations.GetBloodSugarByPage, fields, { parse: pageParser(parseSugar) });
    },
    save({ service, launch, send }, pid, { id, time, values, measuringPoint }, dataResource, openList) {
      const { app, userId } = launch;
      const [bloodSugarVal] = values;
      const fields = {
        app,
        pid,
        userId,
        hospitalNo: launchHospitalOf(service).hospitalNo,
        bloodSugarVal,
        measuringTime: time,
        measuringPoint,
        dataResource,
      };
      if (id === undefined) return send(measurementOperations.AddBloodSugar, fields, { openList });
      return send(measurementOperations.UpdateBloodSugar, { ...fields, bloodSugarId: id });
    },
    remove: ({ send, launch }, bloodSugarId) =>
      send(measurementOperations.DeleteBloodSugar, { app: launch.app, bloodSugarId }),
  },

  temperature: {
    loadLatest({ launch, call }, pid) {
      const { userId: pUserId } = launch;
      return call(
        measurementOperations.GetlatestTemperature,
        { pid, pUserId },
        { parse: listParser(parseTemperature) },
      );
    },
    loadPage({ service, launch, call }, pid, pageNo, filter) {
      const { userId: pUserId } = launch;
      const fields = {
        pid,
        pUserId,
        ...(filter && { hospitalNo: launchHospitalOf(service).hospitalNo }),
        timeFlag: filter?.dateRange.code ?? '',
        pageNo,
        pageSize: 20,
      };
      return call(measurementOperations.GetTemperaturebypage, fields, {
        parse: pageParser(parseTemperature),
      });
    },
    save({ service, launch, send }, pid, { id, time, values }, _, openList) {
      const { app, userId: pUserId } = launch;
      const [value] = values;
      const fields = {
        app,
        pid,
        pUserId,
        hospitalNo: launchHospitalOf(service).hospitalNo,
        value,
        measureTime: time,
      };
      if (id === undefined) return send(measurementOperations.AddTemperature, fields, { openList });
      return send(measurementOperations.UpdateTemperature, { ...fields, temperatureId: id });
    },
    remove({ launch, send }, temperatureId) {
      const { app, userId: pUserId } = launch;
      return send(measurementOperations.DeleteTemperature, { app, pUserId, temperatureId });
    },
  },
};

/**
 * Shows the loading indicator briefly after a write request, to give the platform time to apply the change. Without the
 * wait, the previous screen would reload too early and show old data.
 */
export const pauseAfterWrite = ({ busy }: Service) => busy(() => pause(800), '正在提交');
