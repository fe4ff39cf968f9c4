import { errorMessageOf } from '../../../trelliskit/request';
import { SILENT_FAILURE } from '../../../trelliskit/rules/result';
import type { Service } from '../../../trelliskit/service';
import { CheckServiceTool } from '../../../trelliskit/service/checkService';
import { hostRegistersFirstVisits } from '../../rules';

const FIRST_VISIT_SERVICE_CODE = '10074';

/**
 * Returns true if the caller should open the built-in screens for first-visit registration. This function handles the
 * remaining cases itself. It tells the user if registration is unavailable or the check fails. It opens the host's
 * registration page if the host has one.
 */
export async function checkFirstVisitService(
  { service, host, showDialog }: Service,
  hospitalNo: string,
): Promise<boolean> {
  const result = await CheckServiceTool.check(service, hospitalNo, FIRST_VISIT_SERVICE_CODE);
  if (result === SILENT_FAILURE) return false;
  if (!result.ok || !result.data) {
    const text = result.ok ? '该服务暂未开放' : errorMessageOf(result);
    await showDialog({ title: '提示', text, buttons: ['确定'] });
    return false;
  }
  if (!hostRegistersFirstVisits(service)) return true;
  host.send('gotoH5FirstVisitRegistration', { serviceCode: FIRST_VISIT_SERVICE_CODE });
  return false;
}
