import { useEffect, useRef, useState } from 'react';
import { busy } from '../../trelliskit/overlay';
import { forgetPhoto, useAddPhotos } from '../../trelliskit/photos';
import { call, tell } from '../../trelliskit/request';
import { useOpen } from '../../trelliskit/screens/navigation';
import { records } from '../operations';
import {
  type EmrDocument,
  type EmrRecord,
  isNew,
  keyOf,
  type ReportClassChoice,
  unclassified,
} from '../record';
import { RecordChanges } from '../uploads';

/** The documents of a record that is being written: those that the platform has, and new photos. */
export function useDocuments(pid: string, record?: EmrRecord) {
  const open = useOpen();
  const [stored] = useState(() => record?.reportTypeDocs.flatMap(({ docIndexs }) => docIndexs) ?? []);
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
    const answer = await busy(call(records.DeleteEmrDoc, { docId: document.docId }));
    if (!answer.ok) return tell(answer);
    drop([document.docId]);
    RecordChanges.changed(pid);
  };

  // Photos of patients don't outlive the form, unless they are on their way to the platform.
  useEffect(
    () => () => {
      for (const document of held.current) if (isNew(document)) forgetPhoto(document.photo);
    },
    [],
  );

  return {
    documents,
    add: () => add(1),
    show: (document: EmrDocument) =>
      open('ReportSingleImage', {
        document,
        classify: choice => classify(keyOf(document), choice),
        remove: () => remove(document),
      }),
    /** What the platform hasn't got yet: new photos, and other classes of those that it has. */
    handOver(): EmrDocument[] {
      const left = held.current.filter(document => isNew(document) || !stored.includes(document));
      held.current = [];
      return left;
    },
  };
}

export type Documents = ReturnType<typeof useDocuments>;
