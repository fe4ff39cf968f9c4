import type { Result } from '../../trelliskit/request';
import { recordParser, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { type Measurement, parsePressure } from '../measurement';
import { measurementOperations } from '../operations';

/**
 * A blood pressure meter that sends its readings directly to the platform. Several people can share the meter, and each
 * person has their own button on it. `buttonNo` identifies the member's button.
 */
export interface CloudMeter {
  deviceNo: string;
  buttonNo: string;
}

/** A cloud meter's user buttons: two for regular users and one for guests. */
export const meterButtons = [
  { buttonNo: '1', name: '1' },
  { buttonNo: '2', name: '2' },
  { buttonNo: '3', name: '客' },
] as const;

const parseBinding = recordParser({ bindFlag: textOf, deviceNo: textOf });
const parseUsedButton = (raw: unknown) => (Array.isArray(raw) ? textOf(raw[0]) : '');

/**
 * Loads the cloud meter that is linked to a member. The result's `data` is null unless a meter is linked and one of its
 * user buttons is assigned.
 */
async function loadCloudMeter({ launch, call }: Service, pid: string): Promise<Result<CloudMeter | null>> {
  const { app, userId } = launch;
  const bindingResult = await call(
    measurementOperations.GetBindPressureDevInfo,
    { app, pid, userId },
    { parse: parseBinding },
  );
  if (!bindingResult.ok) return bindingResult;
  const { bindFlag = '', deviceNo = '' } = bindingResult.data ?? {};
  if (bindFlag === '' || bindFlag === '0') return { ...bindingResult, data: null };
  const buttonResult = await call(measurementOperations.GetUsedBtn, { deviceNo }, { parse: parseUsedButton });
  if (!buttonResult.ok) return buttonResult;
  const buttonNo = buttonResult.data;
  return { ...buttonResult, data: buttonNo ? { deviceNo, buttonNo } : null };
}

export const useCloudMeter = (pid: string) => {
  const service = useService();
  return useLoad(() => loadCloudMeter(service, pid), [pid]);
};

/** Loads the cloud meter's latest reading. The result's `data` is null if there is no reading yet. */
export async function loadLatestReading(
  { launch, call }: Service,
  pid: string,
): Promise<Result<Measurement | null>> {
  const { userId } = launch;
  const result = await call(measurementOperations.GetMeasureData, { pid, userId }, { parse: parsePressure });
  return result.ok ? { ...result, data: result.data?.id ? result.data : null } : result;
}

export const bindMeter = (
  { launch, send }: Service,
  pid: string,
  { deviceNo, buttonNo: btnNum }: CloudMeter,
) => send(measurementOperations.BindPressureDevice, { pid, userId: launch.userId, btnNum, deviceNo });

export const unbindMeter = (
  { launch, send }: Service,
  pid: string,
  { deviceNo, buttonNo: btnNum }: CloudMeter,
) => send(measurementOperations.UnBindPressureDev, { pid, userId: launch.userId, deviceNo, btnNum });
