import { create } from 'zustand';
import { deletePhoto, photoName, photoUrl, readPhoto } from '../trelliskit/photos';
import { type Failure, SESSION_ENDED } from '../trelliskit/request';
import { changes } from '../trelliskit/request/changes';
import { isOutcomeUnknown, NO_RESPONSE, UNREADABLE } from '../trelliskit/rules/answer';
import { fieldsOf, listOf } from '../trelliskit/rules/json';
import { createTaskQueue } from '../trelliskit/rules/turns';
import type { Service } from '../trelliskit/service';
import { JsonStorage } from '../trelliskit/storage';
import { pendingPhotosKey } from '../trelliskit/storage/account';
import { records } from './operations';
import { documentsOf, type NewPhoto, readDetail } from './record';

interface Upload extends NewPhoto {
  /**
   * The record's document count just before this photo was sent. If the upload gets no response, the documents are
   * counted again. A higher count means that the photo arrived.
   */
  had?: number;
}

/** The pending photo uploads of a saved record. */
export interface Waiting {
  left: readonly Upload[];
  /** The total number of photos, including those already uploaded. */
  all: number;
  /** True while the upload is queued or in progress. */
  sending?: boolean;
  /**
   * For a new record, the ID of the member that the record belongs to. Used to disable that member's "new record"
   * button during the upload.
   */
  newFor?: string;
}

/** Pending uploads by record ID. The store is global, because an upload continues after the service closes. */
export const useUploads = create<Readonly<Record<string, Waiting>>>(() => ({}));
const { getState, setState } = useUploads;
/** The ID of the account that owns the pending uploads. */
let owner: unknown;

/** Returns the status text for a record's pending uploads. */
export const stateOf = ({ sending, all, left }: Waiting) =>
  sending ? `上传中... ${all - left.length}/${all}` : `${left.length}张照片未上传`;

const leftOf = (visitId: string) => getState()[visitId]?.left ?? [];

function change(service: Service, visitId: string, to: Partial<Waiting>) {
  const { [visitId]: before = { left: [], all: 0 }, ...others } = getState();
  const after = { ...before, ...to };
  const { left, sending } = after;
  setState(left.length || sending ? { ...others, [visitId]: after } : others, true);
  if (!to.left) return;
  // Persist the pending photos, so that none is lost if the app is closed.
  const noted = left.map(one => ({ ...one, photo: photoName(one.photo) }));
  const notes = { [visitId]: noted.length ? noted : undefined };
  JsonStorage.update(pendingPhotosKey(service.launch.userId), notes).catch(() => {});
}

/** The upload queue. Records are uploaded one at a time, because parallel uploads would only slow each other down. */
const enqueue = createTaskQueue();

const GONE: Failure = { ...NO_RESPONSE, message: '有照片已不在手机上，请重新添加' };

/**
 * Uploads a record's pending photos one by one, so that only one photo is in memory. A photo that the platform rejects
 * is skipped and stays pending.
 * Returns a failure if the upload stops early or a photo's file is missing.
 */
async function sendAll({ service, call }: Service, visitId: string) {
  const countDocuments = async () => {
    const parse = (raw: unknown) => documentsOf(readDetail(raw)).length;
    const result = await call(records.DetailEmr, { visitId }, { parse });
    // Treat a response without a record as a failure, not as zero documents. With a count of zero, the record's
    // existing documents would later be mistaken for newly uploaded photos.
    return result.ok && result.data === undefined ? UNREADABLE : result;
  };
  const put = (photo: string, ...now: Upload[]) =>
    change(service, visitId, { left: leftOf(visitId).flatMap(one => (one.photo === photo ? now : one)) });

  const found = await countDocuments();
  if (!found.ok) return found;
  let { data: had = 0 } = found;
  let failure: Failure | undefined;
  const tried = new Set<string>();
  const next = () => leftOf(visitId).find(({ photo }) => !tried.has(photo));
  for (let one = next(); one; one = next()) {
    const { photo, reportType, reportClass } = one;
    tried.add(photo);
    const isThere = one.had !== undefined && had > one.had;
    const doc = isThere ? '' : await readPhoto(photo).catch(() => '');
    if (doc) {
      put(photo, { ...one, had });
      const fields = { doc, visitId, reportType, reportClass };
      const result = await call(records.UploadDoc, fields, { upload: true });
      if (isOutcomeUnknown(result)) {
        const now = await countDocuments();
        if (!now.ok || (now.data ?? 0) <= had) return NO_RESPONSE;
      } else if (!result.ok) {
        put(photo, { photo, reportType, reportClass });
        if (SESSION_ENDED.includes(result.code)) return result;
        continue;
      }
      had++;
    } else if (!isThere) failure = GONE;
    put(photo);
    deletePhoto(photo);
  }
  return failure;
}

/**
 * Uploads a record's pending photos in the background, then offers to retry the photos that failed. If the session has
 * expired, no retry is offered.
 */
async function bring({ service, showError }: Service, visitId: string) {
  change(service, visitId, { sending: true });
  const failure = await enqueue(() => sendAll(service, visitId)).finally(() => {
    change(service, visitId, { sending: false });
    changes.notify();
  });
  if (failure && SESSION_ENDED.includes(failure.code)) return; // the host handles the expired session
  if (failure === GONE) showError(GONE);
  await RecordUploads.offer(service, visitId);
}

/** Photo uploads for saved records. Each photo stays on the phone until it is uploaded or the user discards it. */
export const RecordUploads = {
  /** Restores the uploads that were pending when the app was last closed. */
  async load({ launch: { userId } }: Service) {
    if (userId !== owner) setState({}, true);
    owner = userId;
    const notes = fieldsOf(await JsonStorage.get(pendingPhotosKey(userId)).catch(() => undefined));
    const found = Object.entries(notes).map(([visitId, raw]) => {
      const left = listOf<Upload>(raw).map(one => ({ ...one, photo: photoUrl(photoName(one.photo)) }));
      return [visitId, { left, all: left.length }];
    });
    if (userId === owner) setState(known => ({ ...Object.fromEntries(found), ...known }));
  },

  /** Queues a record's photos and starts uploading. `newFor` is the member's ID if the record is new. */
  async send(service: Service, visitId: string, photos: readonly NewPhoto[], newFor?: string) {
    if (!photos.length) return;
    const { left = [], all = 0, sending } = getState()[visitId] ?? {};
    change(service, visitId, { left: [...left, ...photos], all: all + photos.length, newFor });
    if (!sending) await bring(service, visitId);
  },

  /**
   * Asks the user whether to retry or discard a record's failed uploads. The dialog appears when an upload ends. If the
   * user doesn't answer, the dialog appears again when the record's screen opens.
   */
  async offer({ service, showDialog }: Service, visitId: string) {
    const { left = [], sending } = getState()[visitId] ?? {};
    if (!left.length || sending) return;
    const pressed = await showDialog({
      title: '照片上传失败',
      text: `病历已保存，但有${left.length}张照片没有上传成功。`,
      buttons: ['放弃', '重试'],
    });
    if (pressed === 0) RecordUploads.drop(service, visitId);
    if (pressed === 1) await bring(service, visitId);
  },

  /** Discards a record's pending photos, when the record is deleted or the user gives up on the upload. */
  drop(service: Service, visitId: string) {
    for (const { photo } of leftOf(visitId)) deletePhoto(photo);
    change(service, visitId, { left: [] });
  },
};
