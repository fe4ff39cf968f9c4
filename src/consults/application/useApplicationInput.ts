import { useState } from 'react';
import { joinDiagnosesAndReportNames, type RelatedRecord } from '../../choosing';
import type { MemberInfo } from '../../patients';
import { usePhotos } from '../../trelliskit/photos';
import { isSameValue } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';
import { useFormOwner, useStatePerOwner } from '../../trelliskit/service/hooks';
import { draftStore } from './drafts';
import { type ApplicationForm, EMPTY_INPUT, type FormInput, type PatientSelection } from './form';
import { usePurposeSelection } from './usePurposes';

const MAX_PHOTOS = 3;

/**
 * Holds what the user enters in the consultation application form. Each patient has separate input, prefilled from the
 * draft of an earlier, unsuccessful booking.
 */
export function useApplicationInput() {
  const service = useService();
  const [patient, setPatient] = useState<PatientSelection>({});
  const { formPid, member } = patient;
  const owner = useFormOwner(formPid);
  const { [formPid ?? '']: draft } = draftStore.use().draftsByMember;
  const restorableDraft = draft?.orderId === undefined ? draft : undefined;
  // `edits` holds just the fields that the user has edited. The remaining fields come from the member's draft, even
  // if the user selects the member after starting to type.
  const [edits, setEdits] = useStatePerOwner<Partial<FormInput>>(owner, {});
  const input = { ...(restorableDraft?.input ?? EMPTY_INPUT), ...edits };
  const photos = usePhotos(MAX_PHOTOS, { owner });
  const purposeSelection = usePurposeSelection(patient, owner, restorableDraft?.purposeName);
  const { purpose, questionnaireResult, selectedPurposeName } = purposeSelection;
  const form: ApplicationForm = { ...input, member, purpose, questionnaireResult };

  const hasInput = !!formPid || !!selectedPurposeName || !isSameValue(input, EMPTY_INPUT);
  const isSaved = !!restorableDraft && isSameValue({ ...input, agreed: false }, restorableDraft.input);
  const hasUnsavedInput = photos.photos.length > 0 || (hasInput && !isSaved);

  const changeInput = (changes: Partial<FormInput>) => setEdits(previous => ({ ...previous, ...changes }));
  /** Selects the patient. Without an argument, clears the selection but keeps the input. */
  const selectMember = (selectedMember?: MemberInfo) => {
    setPatient(previous => ({ formPid: selectedMember?.pid ?? previous.formPid, member: selectedMember }));
    if (selectedMember) draftStore.actionsFor(service).restoreIfLapsed(selectedMember.pid);
  };
  /** Attaches records. Their diagnoses become the illness description, unless the user has written one. */
  const selectRecords = (records: readonly RelatedRecord[]) => {
    const isDescriptionEdited = !!input.illnessDesc && input.illnessDesc !== input.generatedDescription;
    if (isDescriptionEdited) return changeInput({ records });
    const generatedDescription = joinDiagnosesAndReportNames(records).slice(0, 400);
    changeInput({ records, illnessDesc: generatedDescription, generatedDescription });
  };
  /** Saves the input as the patient's draft. Pass `orderId` if an order has been created from the input. */
  const saveDraft = (orderId?: string) => {
    if (formPid === undefined) return;
    // A draft with an order no longer prefills the form. To keep the form filled in, copy the draft's values to
    // `edits`.
    changeInput(input);
    const newDraft = { input: { ...input, agreed: false }, purposeName: selectedPurposeName, orderId };
    draftStore.actionsFor(service).save(formPid, newDraft);
  };
  return {
    form,
    hasUnsavedInput,
    photos,
    purposeSelection,
    changeInput,
    selectMember,
    selectRecords,
    saveDraft,
  };
}
