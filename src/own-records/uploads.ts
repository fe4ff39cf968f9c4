import { create } from 'zustand';
import { deletePhoto, photoName, photoUrl, readPhoto } from '../trelliskit/photos';
import { type Failure, SESSION_ENDED } from '../trelliskit/request';
import { changes } from '../trelliskit/request/changes';
import { fieldsOf, listOf } from '../trelliskit/rules/json';
import { isOutcomeUnknown, NO_RESPONSE, UNREADABLE } from '../trelliskit/rules/result';
import { createTaskQueue } from '../trelliskit/rules/taskQueue';
import type { Service } from '../trelliskit/service';
import { JsonStorage } from '../trelliskit/storage';
import { pendingPhotosKey } from '../trelliskit/storage/account';
import { records } from './operations';
import { documentsOf, type NewPhoto, parseRecordDetail } from './record';

interface PendingPhoto extends NewPhoto {
  /**
   * The record's document count just before this photo was sent. If the upload gets no response, the documents are
   * counted again. A higher count means that the photo arrived.
   */
  had?: number;
}

/** The pending photo uploads of a saved record. */
export interface PendingUploads {
  pending: readonly PendingPhoto[];
  /** The total number of photos, including those already uploaded. */
  total: number;
  /** True while the upload is queued or in progress. */
  isUploading?: boolean;
  /**
   * For a new record, the ID of the member that the record belongs to. Used to disable that member's "new record"
   * button during the upload.
   */
  newRecordPid?: string;
}

/** Pending uploads by record ID. The store is global, because an upload continues after the service closes. */
export const useUploads = create<Readonly<Record<string, PendingUploads>>>(() => ({}));
const { getState, setState } = useUploads;
/** The ID of the account that owns the pending uploads. */
let ownerId: unknown;

/** Returns the status text for a record's pending uploads. */
export const uploadStatusText = ({ isUploading, total, pending }: PendingUploads) =>
  isUploading ? `上传中... ${total - pending.length}/${total}` : `${pending.length}张照片未上传`;

const pendingPhotosOf = (visitId: string) => getState()[visitId]?.pending ?? [];

function updateUploads(service: Service, visitId: string, update: Partial<PendingUploads>) {
  const { [visitId]: previous, ...otherUploads } = getState();
  const next: PendingUploads = { pending: [], total: 0, ...previous, ...update };
  const isFinished = !next.pending.length && !next.isUploading;
  setState(isFinished ? otherUploads : { ...otherUploads, [visitId]: next }, true);
  if (!update.pending) return;
  // Persist the pending photos, so that none is lost if the app is closed.
  const storedPhotos = next.pending.map(pendingPhoto => ({
    ...pendingPhoto,
    photo: photoName(pendingPhoto.photo),
  }));
  const storedUploads = { [visitId]: storedPhotos.length ? storedPhotos : undefined };
  JsonStorage.update(pendingPhotosKey(service.launch.userId), storedUploads).catch(() => {});
}

/** The upload queue. Records are uploaded one at a time, because parallel uploads would only slow each other down. */
const enqueue = createTaskQueue();

const PHOTOS_MISSING: Failure = { ...NO_RESPONSE, message: '有照片已不在手机上，请重新添加' };

/**
 * Uploads a record's pending photos one by one, so that only one photo is in memory. A photo that the platform rejects
 * is skipped and stays pending.
 * Returns a failure if the upload stops early or a photo's file is missing.
 */
async function uploadAll({ service, call }: Service, visitId: string) {
  const countDocuments = async () => {
    const parse = (raw: unknown) => documentsOf(parseRecordDetail(raw)).length;
    const result = await call(records.DetailEmr, { visitId }, { parse });
    // Treat a response without a record as a failure, not as zero documents. With a count of zero, the record's
    // existing documents would later be mistaken for newly uploaded photos.
    return result.ok && result.data === undefined ? UNREADABLE : result;
  };
  const updatePending = (newPhoto: PendingPhoto) =>
    updateUploads(service, visitId, {
      pending: pendingPhotosOf(visitId).map(pendingPhoto =>
        pendingPhoto.photo === newPhoto.photo ? newPhoto : pendingPhoto,
      ),
    });
  const removePending = (photo: string) =>
    updateUploads(service, visitId, {
      pending: pendingPhotosOf(visitId).filter(pendingPhoto => pendingPhoto.photo !== photo),
    });

  const countResult = await countDocuments();
  if (!countResult.ok) return countResult;
  let { data: documentCount = 0 } = countResult;
  let failure: Failure | undefined;
  const attempted = new Set<string>();
  const nextPhoto = () => pendingPhotosOf(visitId).find(({ photo }) => !attempted.has(photo));
  for (let pendingPhoto = nextPhoto(); pendingPhoto; pendingPhoto = nextPhoto()) {
    const { photo, reportType, reportClass } = pendingPhoto;
    attempted.add(photo);
    const isUploaded = pendingPhoto.had !== undefined && documentCount > pendingPhoto.had;
    const base64 = isUploaded ? '' : await readPhoto(photo).catch(() => '');
    if (base64) {
      updatePending({ ...pendingPhoto, had: documentCount });
      const fields = { doc: base64, visitId, reportType, reportClass };
      const result = await call(records.UploadDoc, fields, { isUpload: true });
      if (isOutcomeUnknown(result)) {
        const recount = await countDocuments();
        if (!recount.ok || (recount.data ?? 0) <= documentCount) return NO_RESPONSE;
      } else if (!result.ok) {
        updatePending({ photo, reportType, reportClass });
        if (SESSION_ENDED.includes(result.code)) return result;
        continue;
      }
      documentCount++;
    } else if (!isUploaded) failure = PHOTOS_MISSING;
    removePending(photo);
    deletePhoto(photo);
  }
  return failure;
}

/**
 * Uploads a record's pending photos in the background, then offers to retry the photos that failed. If the session has
 * expired, no retry is offered.
 */
async function uploadInBackground({ service, showError }: Service, visitId: string) {
  updateUploads(service, visitId, { isUploading: true });
  const failure = await enqueue(() => uploadAll(service, visitId)).finally(() => {
    updateUploads(service, visitId, { isUploading: false });
    changes.notify();
  });
  if (failure && SESSION_ENDED.includes(failure.code)) return; // the host handles the expired session
  if (failure === PHOTOS_MISSING) showError(PHOTOS_MISSING);
  await RecordUploads.offerRetry(service, visitId);
}

/** Photo uploads for saved records. Each photo stays on the phone until it is uploaded or the user discards it. */
export const RecordUploads = {
  /** Restores the uploads that were pending when the app was last closed. */
  async restore({ launch: { userId } }: Service) {
    if (userId !== ownerId) setState({}, true);
    ownerId = userId;
    const storedUploads = fieldsOf(await JsonStorage.get(pendingPhotosKey(userId)).catch(() => undefined));
    const restoredUploads = Object.entries(storedUploads).map(([visitId, raw]) => {
      const pending = listOf<PendingPhoto>(raw).map(storedPhoto => ({
        ...storedPhoto,
        photo: photoUrl(photoName(storedPhoto.photo)),
      }));
      return [visitId, { pending, total: pending.length }];
    });
    if (userId === ownerId) setState(previous => ({ ...Object.fromEntries(restoredUploads), ...previous }));
  },

  /** Queues a record's photos and starts uploading. `newRecordPid` is the member's ID if the record is new. */
  async start(service: Service, visitId: string, photos: readonly NewPhoto[], newRecordPid?: string) {
    if (!photos.length) return;
    const { pending = [], total = 0, isUploading } = getState()[visitId] ?? {};
    updateUploads(service, visitId, {
      pending: [...pending, ...photos],
      total: total + photos.length,
      newRecordPid,
    });
    if (!isUploading) await uploadInBackground(service, visitId);
  },

  /**
   * Asks the user whether to retry or discard a record's failed uploads. The dialog appears when an upload ends. If the
   * user doesn't answer, the dialog appears again when the record's screen opens.
   */
  async offerRetry({ service, showDialog }: Service, visitId: string) {
    const { pending = [], isUploading } = getState()[visitId] ?? {};
    if (!pending.length || isUploading) return;
    const buttonIndex = await showDialog({
      title: '照片上传失败',
      text: `病历已保存，但有${pending.length}张照片没有上传成功。`,
      buttons: ['放弃', '重试'],
    });
    if (buttonIndex === 0) RecordUploads.discard(service, visitId);
    if (buttonIndex === 1) await uploadInBackground(service, visitId);
  },

  /** Discards a record's pending photos, when the record is deleted or the user gives up on the upload. */
  discard(service: Service, visitId: string) {
    for (const { photo } of pendingPhotosOf(visitId)) deletePhoto(photo);
    updateUploads(service, visitId, { pending: [] });
  },
};
