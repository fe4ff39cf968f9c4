import { useEffect, useRef, useState } from 'react';
import { deletePhoto, useAddPhotos } from '../../trelliskit/photos';
import { errorMessageOf } from '../../trelliskit/request';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { recordOperations } from '../operations';
import {
  documentKeyOf,
  documentsOf,
  type EmrDocument,
  isNewPhoto,
  parseRecordDetail,
  type RecordDetail,
  type ReportClassChoice,
  type StoredDocument,
  unclassifiedChoice,
} from '../record';

/** Checks whether a document has been deleted from a record. Used when the outcome of the delete request is unknown. */
async function isDocumentDeleted({ call, busy }: Service, docId: string, visitId?: string) {
  const result = await busy(call(recordOperations.DetailEmr, { visitId }, { parse: parseRecordDetail }));
  return result.ok && !!result.data && !documentsOf(result.data).some(document => document.docId === docId);
}

/** Manages the documents of the record being edited: the documents already on the platform, and the new photos. */
export function useDocuments(record?: RecordDetail) {
  const { service, launch, send, showError } = useService();
  const navigate = useNavigate();
  const [storedDocuments] = useState(() => (record ? documentsOf(record) : []));
  const [documents, setDocuments] = useState<readonly EmrDocument[]>(storedDocuments);
  const latestDocuments = useRef(documents);
  const updateDocuments = (newDocuments: readonly EmrDocument[]) => {
    latestDocuments.current = newDocuments;
    setDocuments(newDocuments);
  };
  const removeDocuments = (keys: readonly string[]) =>
    updateDocuments(latestDocuments.current.filter(document => !keys.includes(documentKeyOf(document))));
  const classify = (key: string, choice: ReportClassChoice) =>
    updateDocuments(
      latestDocuments.current.map(document =>
        documentKeyOf(document) === key ? { ...document, ...choice } : document,
      ),
    );

  const addPhoto = useAddPhotos(
    newPhotoUris => {
      updateDocuments([
        ...latestDocuments.current,
        ...newPhotoUris.map(photo => ({ photo, ...unclassifiedChoice })),
      ]);
      const onClassified = (choices?: ReportClassChoice[]) => {
        for (const [index, photo] of newPhotoUris.entries()) {
          if (choices) classify(photo, choices[index] ?? unclassifiedChoice);
          else deletePhoto(photo);
        }
        if (!choices) removeDocuments(newPhotoUris);
      };
      navigate('ReportNoUploadAllImage', { photos: newPhotoUris, callBack: onClassified });
    },
    { formKind: 'records', quality: 0.3 },
  );

  const deleteDocument = async (document: EmrDocument) => {
    if (isNewPhoto(document)) {
      deletePhoto(document.photo);
      removeDocuments([document.photo]);
      return;
    }
    const { docId } = document;
    const result = await send(recordOperations.DeleteEmrDoc, { docId });
    const hasSucceeded =
      result.ok || (isOutcomeUnknown(result) && (await isDocumentDeleted(service, docId, record?.visitId)));
    if (hasSucceeded) removeDocuments([docId]);
    else showError(result);
  };

  // Delete the new photos when the form closes. Photos that `takeNewPhotos` has passed on for upload are kept.
  useEffect(
    () => () => {
      for (const document of latestDocuments.current) if (isNewPhoto(document)) deletePhoto(document.photo);
    },
    [],
  );

  const newPhotoDocuments = documents.filter(isNewPhoto);
  const reclassifiedDocuments = documents
    .filter((document): document is StoredDocument => !isNewPhoto(document))
    .filter(document => !storedDocuments.includes(document));
  return {
    documents,
    addPhoto: () => addPhoto(1),
    openDocument: (document: EmrDocument) =>
      navigate('ReportSingleImage', {
        document,
        classify: choice => classify(documentKeyOf(document), choice),
        remove: () => deleteDocument(document),
      }),
    /** The record's original document groups, without the deleted documents. */
    documentGroups: record?.reportTypeDocs.map(documentGroup => ({
      ...documentGroup,
      docIndexs: documentGroup.docIndexs.filter(({ docId }) =>
        documents.some(document => documentKeyOf(document) === docId),
      ),
    })),
    /** Saves the category of each stored document that the user has reclassified. Returns the first failure, if any. */
    async saveReportClasses() {
      const { userId } = launch;
      const results = await Promise.all(
        reclassifiedDocuments.map(({ docId, reportClass, reportType }) =>
          send(recordOperations.UpdateDoc, { docId, reportClass, reportType, userId }, { text: '正在保存' }),
        ),
      );
      const failure = results.find(result => !result.ok);
      if (!failure || isOutcomeUnknown(failure)) return failure;
      return { ...failure, message: `资料分类修改失败：${errorMessageOf(failure)}` };
    },
    /** Returns the new photos for upload. After this call, closing the form does not delete the photos. */
    takeNewPhotos() {
      latestDocuments.current = [];
      return newPhotoDocuments;
    },
  };
}

export type DocumentEditor = ReturnType<typeof useDocuments>;
