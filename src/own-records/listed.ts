import { type Answer, answerWith } from '../trelliskit/request';
import { dayIn } from '../trelliskit/rules/dates';
import { pageOf } from '../trelliskit/screens/load';
import type { Service } from '../trelliskit/service';
import { records } from './operations';
import { type EmrRecord, type ListedRecord, readListed } from './record';

/** A page of a member's records. */
export function loadRecords({ launch, call }: Service, pid: string, pageNo: number) {
  const { userId, app } = launch;
  const fields = { userId, app, pid, pageNo, pageSize: 20 };
  return call(records.GetPatientEmrList, fields, { read: pageOf(readListed) });
}

/** The first of a member's records that answers to something, on whatever page. */
export async function findRecord(
  service: Service,
  pid: string,
  isOne: (record: ListedRecord) => boolean,
): Promise<Answer<ListedRecord>> {
  let last = 1;
  for (let pageNo = 1; pageNo <= last; pageNo++) {
    const answer = await loadRecords(service, pid, pageNo);
    if (!answer.ok) return answer;
    const { rows = [], pages = 0 } = answer.data ?? {};
    const found = rows.find(isOne);
    if (found) return answerWith(found);
    last = pages;
  }
  return answerWith();
}

type Written = Pick<EmrRecord, 'startDateTime' | 'diagnosis'>;

/** Finds a new record by what was written, when nobody knows its id. It can't have any documents yet. */
export const findNew = (service: Service, pid: string, written: readonly Written[]) =>
  findRecord(
    service,
    pid,
    ({ startDateTime, diagnosis, listReport }) =>
      !listReport.length &&
      written.some(
        one => one.startDateTime === dayIn(startDateTime) && one.diagnosis.trim() === diagnosis.trim(),
      ),
  );
