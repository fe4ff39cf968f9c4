import { useEffect, useRef, useState } from 'react';
import { busy } from '../../trelliskit/overlay';
import { forgetPhoto, useAddPhotos } from '../../trelliskit/photos';
import { call, tell } from '../../trelliskit/request';
import { send } from '../../trelliskit/request/send';
import { isLost } from '../../trelliskit/rules/answer';
import { useOpen } from '../../trelliskit/screens/navigation';
import { records } from '../operations';
import {
  type EmrDocument,
  type EmrRecord,
  isNew,
  keyOf,
  type ReportClassChoice,
  readDetail,
  unclassified,
} from '../record';

const storedIn = (record?: EmrRecord) => record?.reportTypeDocs.flatMap(({ docIndexs }) => docIndexs) ?? [];

/** Whether a record no longer has a document: asked when nobody knows what has come of its deletion. */
async function isGone(docId: string, visitId?: string) {
  const now = await busy(call(records.DetailEmr, { visitId }, { read: readDetail }));
  return now.ok && !!now.data && !storedIn(now.data).some(document => document.docId === docId);
}

/** The documents of a record that is being written: those that the platform has, and new photos. */
export function useDocuments(record?: EmrRecord) {
  const open = useOpen();
  const [stored] = useState(() => storedIn(record));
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
        for (const [at, photo] of photos.entries()) {
          if (choices) classify(photo, choices[at] ?? unclassified);
          else forgetPhoto(photo);
        }
        if (!choices) drop(photos);
      };
      open('ReportNoUploadAllImage', { photos, sorted });
    },
    { of: 'records', quality: 0.3 },
  );

  const remove = async (document: EmrDocument) => {
    if (isNew(document)) {
      forgetPhoto(document.photo);
      return drop([document.photo]);
    }
    const { docId } = document;
    const answer = await send(records.DeleteEmrDoc, { docId });
    if (answer.ok || (isLost(answer) && (await isGone(docId, record?.visitId)))) drop([docId]);
    else tell(answer);
  };

  // Photos of patients don't outlive the form, unless they are on their way to the platform.
  useEffect(
    () => () => {
      for (const document of held.current) if (isNew(document)) forgetPhoto(document.photo);
    },
    [],
  );

  /** The platform hasn't got it yet: a new photo, or another class of one that it has. */
  const isUnsaved = (document: EmrDocument) => isNew(document) || !stored.includes(document);
  return {
    documents,
    isChanged: documents.some(isUnsaved),
    add: () => add(1),
    show: (document: EmrDocument) =>
      open('ReportSingleImage', {
        document,
        classify: choice => classify(keyOf(document), choice),
        remove: () => remove(document),
      }),
    /** What is still to be brought to the platform; it is no longer the form's. */
    handOver(): EmrDocument[] {
      const left = held.current.filter(isUnsaved);
      held.current = [];
      return left;
    },
  };
}

export type Documents = ReturnType<typeof useDocuments>;
