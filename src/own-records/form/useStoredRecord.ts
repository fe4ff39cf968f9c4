import { useRef } from 'react';
import { type Failure, type Result, success } from '../../trelliskit/request';
import { SILENT_FAILURE } from '../../trelliskit/rules/result';
import type { Screens } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { findNewRecord, loadRecordIds } from '../recordList';
import type { Draft } from './draft';

/** The failure for a record that matches the form, but may have existed before the form was submitted. */
const UNCERTAIN_MATCH: Failure = {
  ok: false,
  code: 'uncertain',
  message: '已有日期和诊断相同的病历，请返回列表核对',
};

/**
 * Holds the ID of the form's record on the platform. If a create request gets no response, the platform may still have
 * created the record. `findCreatedRecord` then searches for that record.
 */
export function useStoredRecord({
  patient: { pid },
  record,
  olderRecordIds: initialOlderRecordIds,
}: Screens['CreateNewEmrPage']) {
  const { service, busy } = useService();
  /** The record's ID, set once the record exists on the platform. */
  const visitId = useRef(record?.visitId);
  /** The drafts submitted so far. `findCreatedRecord` searches for a record that matches one of these drafts. */
  const submittedDrafts = useRef<Draft[]>([]);
  /** The IDs of the records that existed before the first create request, or `undefined` if they are unknown. */
  const olderRecordIds = useRef(initialOlderRecordIds);
  return {
    visitId,
    submittedDrafts,
    olderRecordIds,

    /**
     * Loads `olderRecordIds`. Only needed if the previous screen passed no IDs. Returns false if the user stops waiting.
     */
    async loadOlderRecordIds(): Promise<boolean> {
      const result = await busy(loadRecordIds(service, pid));
      if (result.ok) olderRecordIds.current = result.data;
      return result !== SILENT_FAILURE;
    },

    /**
     * Searches the platform for the new record, whose ID the create request didn't return. Stores the ID if the record
     * exists.
     */
    async findCreatedRecord(): Promise<Result<string>> {
      const result = await findNewRecord(service, pid, submittedDrafts.current, olderRecordIds.current ?? []);
      if (result.ok && result.data && !olderRecordIds.current) return UNCERTAIN_MATCH;
      visitId.current = result.ok ? result.data?.visitId : undefined;
      return result.ok ? success(visitId.current) : result;
    },
  };
}
