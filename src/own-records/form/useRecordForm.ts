import { useRef, useState } from 'react';
import { useFormErrors } from '../../trelliskit/form';
import { type Fields, isSameValue, textOf } from '../../trelliskit/rules/json';
import { isOutcomeUnknown, SILENT_FAILURE } from '../../trelliskit/rules/result';
import { type Screens, useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { recordOperations } from '../operations';
import { DoctorAccess, isNewPhoto, parseEmrRecord, parseRecordDetail } from '../record';
import { hasAccessSetting } from '../rules';
import { RecordUploads } from '../uploads';
import { type Draft, draftOf, withNormalisedDates } from './draft';
import { useDocuments } from './useDocuments';
import { useStoredRecord } from './useStoredRecord';

const RECORD_NOT_FOUND_MESSAGE =
  '病历已创建，但照片和之后的修改还没有保存。请稍后再次保存，或返回列表，在这份病历中补充';

/** Holds the input of the form for creating or editing a record, and saves the record with its documents. */
export function useRecordForm(params: Screens['CreateNewEmrPage']) {
  const { service, launch, call, send, showError, busy, toast } = useService();
  const { patient, record } = params;
  const { pid } = patient;
  const closeScreen = useCloseScreen();
  const [draft, setDraft] = useState(() => draftOf(record ?? parseEmrRecord({ visitType: '0' })));
  const [doctorViewFlag, setDoctorViewFlag] = useState(
    record ? record.doctorViewFlag || DoctorAccess.Denied : DoctorAccess.Allowed,
  );
  const errors = useFormErrors({ date: draft.startDateTime, diagnosis: draft.diagnosis });
  const documentEditor = useDocuments(record);
  const { visitId, submittedDrafts, olderRecordIds, loadOlderRecordIds, findCreatedRecord } =
    useStoredRecord(params);
  /** Whether the platform has confirmed that it created the record, but without returning the record's ID. */
  const isCreatedWithoutId = useRef(false);

  const save = useSubmit(async () => {
    const requiredMessage = '请完善必填数据';
    const isIncomplete = errors.showAny([
      ['date', !draft.startDateTime, requiredMessage],
      ['diagnosis', !draft.diagnosis.trim(), requiredMessage],
    ]);
    if (isIncomplete) return;
    const needsOlderIds = !record && !olderRecordIds.current && !submittedDrafts.current.length;
    if (needsOlderIds && !(await loadOlderRecordIds())) return;
    submittedDrafts.current.push(draft);
    // Without the ID, `saveRecord` would create the record a second time.
    if (isCreatedWithoutId.current && !visitId.current) {
      await busy(findCreatedRecord());
      if (!visitId.current) {
        toast(RECORD_NOT_FOUND_MESSAGE);
        return;
      }
    }
    await saveRecord();
  });

  /** Saves the record, then the changed document categories. Then starts the photo uploads and closes the form. */
  const saveRecord = async (): Promise<void> => {
    const isNewRecord = !visitId.current;
    const result = await send(
      isNewRecord ? recordOperations.CreateEmr : recordOperations.UpdateEmr,
      buildRequestFields(),
      {
        parse: textOf,
        text: '正在保存',
        // A create request that gets no response may still have created the record. To avoid a duplicate, `send` uses
        // `findCreatedRecord` to search for that record.
        findSaved: isNewRecord ? findCreatedRecord : undefined,
      },
    );
    // The record that `findCreatedRecord` found may hold an older draft if the user has pressed Save more than once.
    // Save again to update the record with the current draft.
    if (isNewRecord && visitId.current && submittedDrafts.current.length > 1) return saveRecord();
    if (result.ok) {
      visitId.current ??= result.data;
      // The photo uploads need the new record's ID. If the response omits the ID, search for the record.
      if (!visitId.current) {
        isCreatedWithoutId.current = true;
        await busy(findCreatedRecord());
        if (!visitId.current && documentEditor.documents.some(isNewPhoto)) {
          toast(RECORD_NOT_FOUND_MESSAGE);
          return;
        }
      }
    } else {
      const mayBeSaved = result !== SILENT_FAILURE && isOutcomeUnknown(result);
      if (!mayBeSaved || !(await isUpdateSaved())) {
        showError(result);
        return;
      }
    }
    const reportClassFailure = await documentEditor.saveReportClasses();
    if (reportClassFailure) {
      showError(reportClassFailure);
      // If the platform rejects a category, upload the new photos anyway. Otherwise they would be lost if the platform
      // never accepts that category.
      const hasNewPhotos = documentEditor.documents.some(isNewPhoto);
      if (isOutcomeUnknown(reportClassFailure) || !hasNewPhotos) return;
    }
    RecordUploads.start(
      service,
      visitId.current ?? '',
      documentEditor.takeNewPhotos(),
      record ? undefined : pid,
    );
    closeScreen(record ? 'SCMrVisitRecordPage' : undefined);
  };

  /**
   * Returns the fields for creating or updating the record. An update sends the whole record as it was loaded, including
   * fields that the app doesn't know, but with the form's values.
   */
  const buildRequestFields = () => {
    const { userId, app } = launch;
    const requestFields: Fields = { ...record, ...draft, userId, pid, app };
    if (record) requestFields.reportTypeDocs = documentEditor.documentGroups;
    if (visitId.current) requestFields.visitId = visitId.current;
    if (hasAccessSetting(service)) requestFields.doctorViewFlag = doctorViewFlag;
    return requestFields;
  };

  /** Checks whether the record on the platform matches the form. Used when an update may or may not have succeeded. */
  const isUpdateSaved = async () => {
    const result = await busy(
      call(recordOperations.DetailEmr, { visitId: visitId.current }, { parse: parseRecordDetail }),
    );
    const savedRecord = result.ok ? result.data : undefined;
    if (!savedRecord) return false;
    const savedDraft = withNormalisedDates(draftOf(savedRecord));
    if (!isSameValue(savedDraft, withNormalisedDates(draft))) return false;
    return !hasAccessSetting(service) || savedRecord.doctorViewFlag === doctorViewFlag;
  };

  return {
    draft,
    changeDraft: (changes: Partial<Draft>) => setDraft(previous => ({ ...previous, ...changes })),
    doctorViewFlag,
    setDoctorViewFlag,
    documentEditor,
    hasRequiredInput: !!(draft.startDateTime || draft.diagnosis.trim()),
    getError: errors.get,
    save,
  };
}
