import { create } from 'zustand';
import { deletePhoto, photoNameOf, photoUrlOf, readPhoto } from '../trelliskit/photos';
import { type Failure, SESSION_ENDED_CODES } from '../trelliskit/request';
import { changes } from '../trelliskit/request/changes';
import { fieldsOf, listOf } from '../trelliskit/rules/json';
import { failWithoutData, isOutcomeUnknown, NO_RESPONSE } from '../trelliskit/rules/result';
import { createTaskQueue } from '../trelliskit/rules/taskQueue';
import type { Service } from '../trelliskit/service';
import { JsonStorage } from '../trelliskit/storage';
import { pendingPhotosKey } from '../trelliskit/storage/account';
import { recordOperations } from './operations';
import { documentsOf, type NewPhoto, parseRecordDetail } from './record';

interface PendingPhoto extends NewPhoto {
  /**
   * The record's document count just before this photo was sent. If the upload gets no response, the documents are
   * counted again. A higher count means that the photo arrived.
   */
  documentCountBefore?: number;
}

export interface PendingUploads {
  pendingPhotos: readonly PendingPhoto[];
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
let uploadsUserId: unknown;

export const uploadStatusText = ({ isUploading, total, pendingPhotos }: PendingUploads) =>
  isUploading ? `上传中... ${total - pendingPhotos.length}/${total}` : `${pendingPhotos.length}张照片未上传`;

const pendingPhotosOf = (visitId: string) => getState()[visitId]?.pendingPhotos ?? [];

function updateUploads(service: Service, visitId: string, update: Partial<PendingUploads>) {
  const { [visitId]: previous, ...otherUploads } = getState();
  const updatedUploads: PendingUploads = { pendingPhotos: [], total: 0, ...previous, ...update };
  const isFinished = !updatedUploads.pendingPhotos.length && !updatedUploads.isUploading;
  setState(isFinished ? otherUploads : { ...otherUploads, [visitId]: updatedUploads }, true);
  if (!update.pendingPhotos) return;
  // Persist the pending photos, so that none is lost if the app is closed.
  const storedPhotos = updatedUploads.pendingPhotos.map(pendingPhoto => ({
    ...pendingPhoto,
    photo: photoNameOf(pendingPhoto.photo),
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
    const result = await call(recordOperations.DetailEmr, { visitId }, { parse });
    // Treat a response without a record as a failure, not as zero documents. With a count of zero, the record's
    // existing documents would later be mistaken for newly uploaded photos.
    return failWithoutData(result);
  };
  const updatePendingPhoto = (updatedPhoto: PendingPhoto) =>
    updateUploads(service, visitId, {
      pendingPhotos: pendingPhotosOf(visitId).map(pendingPhoto =>
        pendingPhoto.photo === updatedPhoto.photo ? updatedPhoto : pendingPhoto,
      ),
    });
  const removePendingPhoto = (photo: string) =>
    updateUploads(service, visitId, {
      pendingPhotos: pendingPhotosOf(visitId).filter(pendingPhoto => pendingPhoto.photo !== photo),
    });

  const countResult = await countDocuments();
  if (!countResult.ok) return countResult;
  let { data: documentCount = 0 } = countResult;
  let failure: Failure | undefined;
  const attemptedPhotos = new Set<string>();
  const findNextPhoto = () => {
    const remainingPhotos = pendingPhotosOf(visitId).filter(({ photo }) => !attemptedPhotos.has(photo));
    // Start with the photo whose upload got no response. Once another photo has been uploaded, the document count no
    // longer tells whether that photo arrived.
    return (
      remainingPhotos.find(({ documentCountBefore }) => documentCountBefore !== undefined) ??
      remainingPhotos[0]
    );
  };
  for (let pendingPhoto = findNextPhoto(); pendingPhoto; pendingPhoto = findNextPhoto()) {
    const { photo, reportType, reportClass } = pendingPhoto;
    attemptedPhotos.add(photo);
    const isUploaded =
      pendingPhoto.documentCountBefore !== undefined && documentCount > pendingPhoto.documentCountBefore;
    const base64 = isUploaded ? '' : await readPhoto(photo).catch(() => '');
    if (base64) {
      updatePendingPhoto({ ...pendingPhoto, documentCountBefore: documentCount });
      const fields = { doc: base64, visitId, reportType, reportClass };
      const result = await call(recordOperations.UploadDoc, fields, { isUpload: true });
      if (isOutcomeUnknown(result)) {
        const recountResult = await countDocuments();
        if (!recountResult.ok || (recountResult.data ?? 0) <= documentCount) return NO_RESPONSE;
      } else if (!result.ok) {
        updatePendingPhoto({ photo, reportType, reportClass });
        if (SESSION_ENDED_CODES.includes(result.code)) return result;
        continue;
      }
      documentCount++;
    } else if (!isUploaded) failure = PHOTOS_MISSING;
    removePendingPhoto(photo);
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
  if (failure && SESSION_ENDED_CODES.includes(failure.code)) return; // the host handles the expired session
  if (failure === PHOTOS_MISSING) showError(PHOTOS_MISSING);
  await RecordUploads.offerRetry(service, visitId);
}

/** Photo uploads for saved records. Each photo stays on the phone until it is uploaded or the user discards it. */
export const RecordUploads = {
  /** Reads the account's pending photos from the phone, so that the user can retry the upload. Doesn't start it. */
  async restore({ launch: { userId } }: Service) {
    if (userId !== uploadsUserId) setState({}, true);
    uploadsUserId = userId;
    const storedUploads = fieldsOf(await JsonStorage.get(pendingPhotosKey(userId)).catch(() => undefined));
    const restoredUploads = Object.entries(storedUploads).map(([visitId, raw]) => {
      const pendingPhotos = listOf<PendingPhoto>(raw).map(storedPhoto => ({
        ...storedPhoto,
        photo: photoUrlOf(photoNameOf(storedPhoto.photo)),
      }));
      return [visitId, { pendingPhotos, total: pendingPhotos.length }];
    });
    if (userId === uploadsUserId)
      setState(previous => ({ ...Object.fromEntries(restoredUploads), ...previous }));
  },

  /** Queues a record's photos and starts uploading. `newRecordPid` is the member's ID if the record is new. */
  async start(service: Service, visitId: string, photos: readonly NewPhoto[], newRecordPid?: string) {
    if (!photos.length) return;
    const { pendingPhotos = [], total = 0, isUploading } = getState()[visitId] ?? {};
    updateUploads(service, visitId, {
      pendingPhotos: [...pendingPhotos, ...photos],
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
    const { pendingPhotos = [], isUploading } = getState()[visitId] ?? {};
    if (!pendingPhotos.length || isUploading) return;
    const buttonIndex = await showDialog({
      title: '照片上传失败',
      text: `病历已保存，但有${pendingPhotos.length}张照片没有上传成功。`,
      buttons: ['放弃', '重试'],
    });
    if (buttonIndex === 0) RecordUploads.discard(service, visitId);
    if (buttonIndex === 1) await uploadInBackground(service, visitId);
  },

  /** Discards a record's pending photos, when the record is deleted or the user gives up on the upload. */
  discard(service: Service, visitId: string) {
    for (const { photo } of pendingPhotosOf(visitId)) deletePhoto(photo);
    updateUploads(service, visitId, { pendingPhotos: [] });
  },
};
