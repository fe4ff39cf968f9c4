import { useState } from 'react';
import { isSameValue } from '../../../trelliskit/rules/json';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useIdTypePicker } from '../idTypes';
import { type IdDocument, idDocumentsOf, isIdentityLocked } from '../member';
import { memberListStore } from '../memberListStore';
import { type EditValues, formOptionsOf, initialValuesOf, withChangedDocument } from './editValues';

type RouteParams = ScreenProps<'EditPersonDataPage'>['route']['params'];

/** Returns the values of the form for editing a member, which fields it shows, and the functions that change it. */
export function useEditForm({ item, detail, forConsultation }: RouteParams) {
  const service = useService();
  const pickIdType = useIdTypePicker();
  const [initialValues] = useState(() =>
    initialValuesOf(item, detail, memberListStore.actionsFor(service).getMembers(), forConsultation),
  );
  const [values, setValues] = useState(initialValues);
  const [showsAllDocuments, setShowsAllDocuments] = useState(false);
  const { documents } = values;
  const options = formOptionsOf(service, forConsultation);
  const hasLockedIdentity = isIdentityLocked(item);
  const savedDocuments = idDocumentsOf(item);

  const changeDocument = (index: number, changes: Partial<IdDocument>) =>
    setValues(withChangedDocument(values, index, changes));

  return {
    values,
    isChanged: !isSameValue(values, initialValues),
    formOptions: detail ? options : { ...options, hasHealthFields: false },
    hasLockedIdentity,
    savedDocuments,
    visibleDocuments: showsAllDocuments ? documents : documents.slice(0, 1),
    showAllDocuments: () => setShowsAllDocuments(true),
    /**
     * Returns whether a document's ID number is read-only. A saved number can't be edited if the member's identity or
     * the document is locked. Status "1" marks a locked document.
     */
    isDocumentReadOnly(index: number) {
      const savedDocument = savedDocuments[index];
      return !!savedDocument?.idNo && (hasLockedIdentity || savedDocument.status === '1');
    },
    changeValues: (changes: Partial<EditValues>) => setValues({ ...values, ...changes }),
    changeDocument,
    async selectIdType(index: number) {
      const selectedIdType = await pickIdType(documents[index]?.idType);
      if (selectedIdType) changeDocument(index, selectedIdType);
    },
  };
}
export type EditForm = ReturnType<typeof useEditForm>;
