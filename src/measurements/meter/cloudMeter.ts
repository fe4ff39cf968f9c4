import type { Result } from '../../trelliskit/request';
import { recordParser, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { type Measurement, parsePressure } from '../measurement';
import { measurements } from '../operations';

/**
 * A blood pressure meter that sends its readings directly to the platform. Several people can share the meter, and each
 * person has their own button on it. `key` identifies the member's button.
 */
export interface CloudMeter {
  deviceNo: string;
  key: string;
}

/** A cloud meter's user buttons: two for regular users and one for guests. */
export const meterKeys = [
  { key: '1', name: '1' },
  { key: '2', name: '2' },
  { key: '3', name: '客' },
] as const;

const parseBinding = recordParser({ bindFlag: textOf, deviceNo: textOf });
const parseUsedKey = (raw: unknown) => (Array.isArray(raw) ? textOf(raw[0]) : '');

/**
 * Loads the cloud meter that is linked to a member. The result's `data` is null unless a meter is linked and one of its
 * user buttons is assigned.
 */
async function loadCloudMeter({ launch, call }: Service, pid: string): Promise<Result<CloudMeter | null>> {
  const { app, userId } = launch;
  const bindingResult = await call(
    measurements.GetBindPressureDevInfo,
    { app, pid, userId },
    { parse: parseBinding },
  );
  if (!bindingResult.ok) return bindingResult;
  const { bindFlag = '', deviceNo = '' } = bindingResult.data ?? {};
  if (bindFlag === '' || bindFlag === '0') return { ...bindingResult, data: null };
  const keyResult = await call(measurements.GetUsedBtn, { deviceNo }, { parse: parseUsedKey });
  if (!keyResult.ok) return keyResult;
  const key = keyResult.data;
  return { ...keyResult, data: key ? { deviceNo, key } : null };
}

export const useCloudMeter = (pid: string) => {
  const service = useService();
  return useLoad(() => loadCloudMeter(service, pid), [pid]);
};

/** Loads the cloud meter's latest reading. The result's `data` is null if there is no reading yet. */
export async function loadReading(
  { launch, call }: Service,
  pid: string,
): Promise<Result<Measurement | null>> {
  const { userId } = launch;
  const result = await call(measurements.GetMeasureData, { pid, userId }, { parse: parsePressure });
  return result.ok ? { ...result, data: result.data?.id ? result.data : null } : result;
}

export const bindMeter = ({ launch, send }: Service, pid: string, { deviceNo, key: btnNum }: CloudMeter) =>
  send(measurements.BindPressureDevice, { pid, userId: launch.userId, btnNum, deviceNo });

export const unbindMeter = ({ launch, send }: Service, pid: string, { deviceNo, key: btnNum }: CloudMeter) =>
  send(measurements.UnBindPressureDev, { pid, userId: launch.userId, deviceNo, btnNum });
