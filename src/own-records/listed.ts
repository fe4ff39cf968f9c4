import { type Result, success } from '../trelliskit/request';
import { pageParser } from '../trelliskit/screens/load';
import type { Service } from '../trelliskit/service';
import { comparable, type Draft, draftOf } from './form/draft';
import { records } from './operations';
import { type ListedRecord, readListed } from './record';

/** Loads one page of a member's records. */
export function loadRecords({ launch, call }: Service, pid: string, pageNo: number) {
  const { userId, app } = launch;
  const fields = { userId, app, pid, pageNo, pageSize: 20 };
  return call(records.GetPatientEmrList, fields, { parse: pageParser(readListed) });
}

/**
 * Searches a member's records page by page, and returns the first record for which `isOne` returns true. Finding no
 * record is not an error: the result then has `ok: true` and no data.
 */
export async function findRecord(
  service: Service,
  pid: string,
  isOne: (record: ListedRecord) => boolean,
): Promise<Result<ListedRecord>> {
  let last = 1;
  for (let pageNo = 1; pageNo <= last; pageNo++) {
    const result = await loadRecords(service, pid, pageNo);
    if (!result.ok) return result;
    const { rows = [], pages = 0 } = result.data ?? {};
    const found = rows.find(isOne);
    if (found) return success(found);
    last = pages;
  }
  return success();
}

/** The fields that `findNew` compares to decide whether a listed record matches a draft. */
const told = [
  'visitType',
  'startDateTime',
  'endDateTime',
  'diagnosis',
  'hospitalName',
  'visitDept',
  'doctorName',
] as const;

/**
 * Finds a newly created record whose ID is unknown because the save request got no response. Looks for a record that
 * matches one of the submitted drafts (`written`). Skips records that have documents, and records that already existed
 * (`older` holds their IDs).
 */
export const findNew = (service: Service, pid: string, written: readonly Draft[], older: readonly string[]) =>
  findRecord(service, pid, record => {
    if (record.listReport.length || older.includes(record.visitId)) return false;
    const listed = comparable(draftOf(record));
    return written
      .map(comparable)
      .some(draft => told.every(field => draft[field].trim() === listed[field].trim()));
  });
