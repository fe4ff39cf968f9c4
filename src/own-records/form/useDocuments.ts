import { useEffect, useRef, useState } from 'react';
import { deletePhoto, useAddPhotos } from '../../trelliskit/photos';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { records } from '../operations';
import {
  documentsOf,
  type EmrDocument,
  isNew,
  keyOf,
  type ReportClassChoice,
  readDetail,
  unclassified,
  type WholeRecord,
} from '../record';

/** Checks whether a document has been deleted from a record. Used when the outcome of the delete request is unknown. */
async function isGone({ call, busy }: Service, docId: string, visitId?: string) {
  const now = await busy(call(records.DetailEmr, { visitId }, { parse: readDetail }));
  return now.ok && !!now.data && !documentsOf(now.data).some(document => document.docId === docId);
}

/** Manages the documents of the record being edited: the documents already on the platform, and the new photos. */
export function useDocuments(record?: WholeRecord) {
  const { service, launch, send, showError } = useService();
  const navigate = useNavigate();
  const [stored] = useState(() => (record ? documentsOf(record) : []));
  const [documents, setDocuments] = useState<readonly EmrDocument[]>(stored);
  const held = useRef(documents);
  const hold = (next: readonly EmrDocument[]) => {
    held.current = next;
    setDocuments(next);
  };
  const drop = (keys: readonly string[]) =>
    hold(held.current.filter(document => !keys.includes(keyOf(document))));
  const classify = (key: string, choice: ReportClassChoice) =>
    hold(held.current.map(document => (keyOf(document) === key ? { ...document, ...choice } : document)));

  const add = useAddPhotos(
    photos => {
      hold([...held.current, ...photos.map(photo => ({ photo, ...unclassified }))]);
      const sorted = (choices?: ReportClassChoice[]) => {
        for (const [index, photo] of photos.entries()) {
          if (choices) classify(photo, choices[index] ?? unclassified);
          else deletePhoto(photo);
        }
        if (!choices) drop(photos);
      };
      navigate('ReportNoUploadAllImage', { photos, sorted });
    },
    { formKind: 'records', quality: 0.3 },
  );

  const remove = async (document: EmrDocument) => {
    if (isNew(document)) {
      deletePhoto(document.photo);
      return drop([document.photo]);
    }
    const { docId } = document;
    const result = await send(records.DeleteEmrDoc, { docId });
    if (result.ok || (isOutcomeUnknown(result) && (await isGone(service, docId, record?.visitId))))
      drop([docId]);
    else showError(result);
  };

  // Delete the new photos when the form closes. Photos that `handOver` has passed on for upload are kept.
  useEffect(
    () => () => {
      for (const document of held.current) if (isNew(document)) deletePhoto(document.photo);
    },
    [],
  );

  const photos = documents.filter(isNew);
  const sortedAnew = documents.flatMap(one => (isNew(one) || stored.includes(one) ? [] : one));
  return {
    documents,
    isChanged: photos.length + sortedAnew.length > 0,
    add: () => add(1),
    show: (document: EmrDocument) =>
      navigate('ReportSingleImage', {
        document,
        classify: choice => classify(keyOf(document), choice),
        remove: () => remove(document),
      }),
    /** The record's original document groups, without the deleted documents. */
    groups: record?.reportTypeDocs.map(group => ({
      ...group,
      docIndexs: group.docIndexs.filter(({ docId }) => documents.some(document => keyOf(document) === docId)),
    })),
    /** Saves the category of each stored document that the user has reclassified. Returns the first failure, if any. */
    async saveClasses() {
      const { userId } = launch;
      const answers = await Promise.all(
        sortedAnew.map(({ docId, reportClass, reportType }) =>
          send(records.UpdateDoc, { docId, reportClass, reportType, userId }, { text: '正在保存' }),
        ),
      );
      return answers.find(result => !result.ok);
    },
    /** Returns the new photos for upload. After this call, closing the form does not delete the photos. */
    handOver() {
      held.current = [];
      return photos;
    },
  };
}

export type Documents = ReturnType<typeof useDocuments>;
