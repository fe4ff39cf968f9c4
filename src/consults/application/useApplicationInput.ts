import { useState } from 'react';
import { joinedDiagnosis, type RelatedRecord } from '../../choosing';
import type { MemberInfo } from '../../patients';
import { usePhotos } from '../../trelliskit/photos';
import { isSameValue } from '../../trelliskit/rules/json';
import { useService } from '../../trelliskit/service';
import { useFormOwner, useStatePerOwner } from '../../trelliskit/service/hooks';
import { drafts } from './drafts';
import { type ApplicationForm, EMPTY_INPUT, type FormInput, type Patient } from './form';
import { usePurposes } from './usePurposes';

const MAX_PHOTOS = 3;

/**
 * Holds what the user enters in the consultation application form. Each patient has separate input, prefilled from the
 * draft of an earlier, unsuccessful booking.
 */
export function useApplicationInput() {
  const service = useService();
  const [patient, setPatient] = useState<Patient>({});
  const { pid, member } = patient;
  const owner = useFormOwner(pid);
  const { [pid ?? '']: draft } = drafts.use().byMember;
  const savedDraft = draft?.orderId === undefined ? draft : undefined;
  // `edits` holds just the fields that the user has edited. The remaining fields come from the member's draft, even
  // if the user selects the member after starting to type.
  const [edits, setEdits] = useStatePerOwner<Partial<FormInput>>(owner, {});
  const input = { ...(savedDraft?.input ?? EMPTY_INPUT), ...edits };
  const photos = usePhotos(MAX_PHOTOS, { owner });
  const purposes = usePurposes(patient, owner, savedDraft?.purpose);
  const { purpose, questionnaire, selectedPurpose } = purposes;
  const form: ApplicationForm = { ...input, member, purpose, questionnaire };

  const hasInput = !!pid || !!selectedPurpose || !isSameValue(input, EMPTY_INPUT);
  const isSaved = !!savedDraft && isSameValue({ ...input, agreed: false }, savedDraft.input);
  const hasUnsavedInput = photos.photos.length > 0 || (hasInput && !isSaved);

  const changeInput = (changes: Partial<FormInput>) => setEdits(previous => ({ ...previous, ...changes }));
  /** Selects the patient. Without an argument, clears the selection but keeps the input. */
  const selectMember = (selectedMember?: MemberInfo) => {
    setPatient(previous => ({ pid: selectedMember?.pid ?? previous.pid, member: selectedMember }));
    if (selectedMember) drafts.actionsFor(service).restoreIfUnpaid(selectedMember.pid);
  };
  /** Attaches records. Their diagnoses become the illness description, unless the user has written one. */
  const selectRecords = (records: readonly RelatedRecord[]) => {
    const isEdited = !!input.illnessDesc && input.illnessDesc !== input.generatedDesc;
    if (isEdited) return changeInput({ records });
    const generatedDesc = joinedDiagnosis(records).slice(0, 400);
    changeInput({ records, illnessDesc: generatedDesc, generatedDesc });
  };
  /** Saves the input as the patient's draft. Pass `orderId` if an order has been created from the input. */
  const saveDraft = (orderId?: string) => {
    if (pid === undefined) return;
    // A draft with an order no longer prefills the form. To keep the form filled in, copy the draft's values to `edits`.
    changeInput(input);
    const newDraft = { input: { ...input, agreed: false }, purpose: selectedPurpose, orderId };
    drafts.actionsFor(service).save(pid, newDraft);
  };
  return { form, hasUnsavedInput, photos, purposes, changeInput, selectMember, selectRecords, saveDraft };
}
