import { useState } from 'react';
import { joinDiagnosesAndReportNames, type RelatedRecord } from '../../choosing';
import type { MemberInfo } from '../../patients';
import { usePhotos } from '../../trelliskit/photos';
import { isSameValue } from '../../trelliskit/rules/json';
import { type ApplicationForm, EMPTY_INPUT, type FormInput } from './form';
import { usePurposeSelection } from './usePurposes';

const MAX_PHOTOS = 3;

/** Holds what the user enters in the consultation application form. */
export function useApplicationInput() {
  const [member, setMember] = useState<MemberInfo>();
  const [input, setInput] = useState(EMPTY_INPUT);
  const photos = usePhotos(MAX_PHOTOS);
  const purposeSelection = usePurposeSelection(member);
  const { purpose, questionnaireResult, selectedPurposeName } = purposeSelection;
  const form: ApplicationForm = { ...input, member, purpose, questionnaireResult };

  const hasUnsavedInput =
    photos.photos.length > 0 || !!member || !!selectedPurposeName || !isSameValue(input, EMPTY_INPUT);

  const changeInput = (changes: Partial<FormInput>) => setInput(previous => ({ ...previous, ...changes }));
  /**
   * Selects the patient, or clears the selection if called without an argument. If the patient changes, the previous
   * patient's records and the text generated from them are removed. All other input stays.
   */
  const selectMember = (selectedMember?: MemberInfo) => {
    setMember(selectedMember);
    purposeSelection.loadPatientInfo(selectedMember);
    if (selectedMember?.pid === member?.pid) return;
    setInput(previous => ({
      ...previous,
      records: [],
      illnessDesc: previous.illnessDesc.replace(previous.generatedDescription, ''),
      generatedDescription: '',
    }));
  };
  /**
   * Attaches records. Their diagnoses and report names become the illness description, unless the user has written one.
   */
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
