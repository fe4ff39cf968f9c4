import { type Result, success } from '../trelliskit/request';
import { pageParser } from '../trelliskit/screens/load';
import type { Service } from '../trelliskit/service';
import { type Draft, draftOf, withNormalisedDates } from './form/draft';
import { recordOperations } from './operations';
import { type ListedRecord, parseListedRecord } from './record';

export function loadRecords({ launch, call }: Service, pid: string, pageNo: number) {
  const { userId, app } = launch;
  const fields = { userId, app, pid, pageNo, pageSize: 20 };
  return call(recordOperations.GetPatientEmrList, fields, { parse: pageParser(parseListedRecord) });
}

/**
 * Searches a member's records page by page, and returns the first record for which `isMatch` returns true. Finding no
 * record is not an error: the result then has `ok: true` and no data.
 */
export async function findRecord(
  service: Service,
  pid: string,
  isMatch: (record: ListedRecord) => boolean,
): Promise<Result<ListedRecord>> {
  let pageCount = 1;
  for (let pageNo = 1; pageNo <= pageCount; pageNo++) {
    const result = await loadRecords(service, pid, pageNo);
    if (!result.ok) return result;
    const { rows = [], pages = 0 } = result.data ?? {};
    const match = rows.find(isMatch);
    if (match) return success(match);
    pageCount = pages;
  }
  return success();
}

export async function loadRecordIds(service: Service, pid: string): Promise<Result<string[]>> {
  const ids: string[] = [];
  const result = await findRecord(service, pid, ({ visitId }) => {
    ids.push(visitId);
    return false; // continues with the next record
  });
  return result.ok ? success(ids) : result;
}

/** The fields that `findNewRecord` compares to decide whether a listed record matches a draft. */
const comparedFields = [
  'visitType',
  'startDateTime',
  'endDateTime',
  'diagnosis',
  'hospitalName',
  'visitDept',
  'doctorName',
] as const;

/**
 * Finds a newly created record whose ID is unknown. Looks for a record that matches one of `submittedDrafts`. Skips
 * records that have documents, and records that already existed (`olderRecordIds` holds their IDs).
 */
export const findNewRecord = (
  service: Service,
  pid: string,
  submittedDrafts: readonly Draft[],
  olderRecordIds: readonly string[],
) =>
  findRecord(service, pid, record => {
    if (record.listReport.length || olderRecordIds.includes(record.visitId)) return false;
    const listedDraft = withNormalisedDates(draftOf(record));
    return submittedDrafts
      .map(withNormalisedDates)
      .some(draft => comparedFields.every(field => draft[field].trim() === listedDraft[field].trim()));
  });
