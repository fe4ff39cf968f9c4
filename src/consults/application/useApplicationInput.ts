import { useState } from 'react';
import { joinDiagnosesAndReportNames, type RelatedRecord } from '../../choosing';
import type { MemberInfo } from '../../patients';
import { usePhotos } from '../../trelliskit/photos';
import { isSameValue } from '../../trelliskit/rules/json';
import { useFormOwner, useStatePerOwner } from '../../trelliskit/service/hooks';
import { type ApplicationForm, EMPTY_INPUT, type FormInput, type PatientSelection } from './form';
import { usePurposeSelection } from './usePurposes';

const MAX_PHOTOS = 3;

/** Holds what the user enters in the consultation application form. Each patient has separate input. */
export function useApplicationInput() {
  const [patient, setPatient] = useState<PatientSelection>({});
  const { formPid, member } = patient;
  const owner = useFormOwner(formPid);
  const [input, setInput] = useStatePerOwner(owner, EMPTY_INPUT);
  const photos = usePhotos(MAX_PHOTOS, { owner });
  const purposeSelection = usePurposeSelection(patient, owner);
  const { purpose, questionnaireResult, selectedPurposeName } = purposeSelection;
  const form: ApplicationForm = { ...input, member, purpose, questionnaireResult };

  const hasUnsavedInput =
    photos.photos.length > 0 || !!formPid || !!selectedPurposeName || !isSameValue(input, EMPTY_INPUT);

  const changeInput = (changes: Partial<FormInput>) => setInput(previous => ({ ...previous, ...changes }));
  /** Selects the patient. Without an argument, clears the selection but keeps the input. */
  const selectMember = (selectedMember?: MemberInfo) =>
    setPatient(previous => ({ formPid: selectedMember?.pid ?? previous.formPid, member: selectedMember }));
  /** Attaches records. Their diagnoses become the illness description, unless the user has written one. */
  const selectRecords = (records: readonly RelatedRecord[]) => {
    const isDescriptionEdited = !!input.illnessDesc && input.illnessDesc !== input.generatedDescription;
    if (isDescriptionEdited) return changeInput({ records });
    const generatedDescription = joinDiagnosesAndReportNames(records).slice(0, 400);
    changeInput({ records, illnessDesc: generatedDescription, generatedDescription });
  };
  return {
    form,
    hasUnsavedInput,
    photos,
    purposeSelection,
    changeInput,
    selectMember,
    selectRecords,
  };
}
