import { create } from 'zustand';
import { forgetPhoto, nameOfPhoto, photoNamed, readPhoto } from '../trelliskit/photos';
import { type Failure, SESSION_ENDED } from '../trelliskit/request';
import { changes } from '../trelliskit/request/changes';
import { isOutcomeUnknown, NO_RESPONSE, UNREADABLE } from '../trelliskit/rules/answer';
import { fieldsOf, listOf } from '../trelliskit/rules/json';
import { createTaskQueue } from '../trelliskit/rules/turns';
import type { Service } from '../trelliskit/service';
import { JsonStorage } from '../trelliskit/storage';
import { photoNotes } from '../trelliskit/storage/account';
import { records } from './operations';
import { documentsOf, type NewPhoto, readDetail } from './record';

interface Upload extends NewPhoto {
  /** How many documents the record had when the photo was sent: with more of them it has arrived. */
  had?: number;
}

/** The photos that a saved record is still to get. */
export interface Waiting {
  left: readonly Upload[];
  /** How many there were. */
  all: number;
  /** They are on their way; else the user is to say what becomes of them. */
  sending?: boolean;
  /** The member who gets a new record with them. */
  newFor?: string;
}

/** By the records' ids. Uploads go on when their service closes, and the next one has to know of them. */
export const useUploads = create<Readonly<Record<string, Waiting>>>(() => ({}));
const { getState, setState } = useUploads;
/** The account whose photos they are. */
let owner: unknown;

/** How far they have come. */
export const stateOf = ({ sending, all, left }: Waiting) =>
  sending ? `上传中... ${all - left.length}/${all}` : `${left.length}张照片未上传`;

const leftOf = (visitId: string) => getState()[visitId]?.left ?? [];

function change(service: Service, visitId: string, to: Partial<Waiting>) {
  const { [visitId]: before = { left: [], all: 0 }, ...others } = getState();
  const after = { ...before, ...to };
  const { left, sending } = after;
  setState(left.length || sending ? { ...others, [visitId]: after } : others, true);
  if (!to.left) return;
  // However often the app is closed, no photo is forgotten.
  const noted = left.map(one => ({ ...one, photo: nameOfPhoto(one.photo) }));
  const notes = { [visitId]: noted.length ? noted : undefined };
  JsonStorage.update(photoNotes(service.launch.userId), notes).catch(() => {});
}

/** Two records' photos beside each other would only slow each other down. */
const enqueue = createTaskQueue();

const GONE: Failure = { ...NO_RESPONSE, message: '有照片已不在手机上，请重新添加' };

/** Sends one after the other, so that one photo is in memory; answers with what went wrong, beside refusals. */
async function sendAll({ service, call }: Service, visitId: string) {
  const countDocuments = async () => {
    const read = (sent: unknown) => documentsOf(readDetail(sent)).length;
    const answer = await call(records.DetailEmr, { visitId }, { read });
    // An answer without the record is not a count of zero: older documents would later pass for new photos.
    return answer.ok && answer.data === undefined ? UNREADABLE : answer;
  };
  const put = (photo: string, ...now: Upload[]) =>
    change(service, visitId, { left: leftOf(visitId).flatMap(one => (one.photo === photo ? now : one)) });

  const found = await countDocuments();
  if (!found.ok) return found;
  let { data: had = 0 } = found;
  let failed: Failure | undefined;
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
      const answer = await call(records.UploadDoc, fields, { upload: true });
      if (isOutcomeUnknown(answer)) {
        const now = await countDocuments();
        if (!now.ok || (now.data ?? 0) <= had) return NO_RESPONSE;
      } else if (!answer.ok) {
        put(photo, { photo, reportType, reportClass });
        if (SESSION_ENDED.includes(answer.code)) return answer;
        continue;
      }
      had++;
    } else if (!isThere) failed = GONE;
    put(photo);
    forgetPhoto(photo);
  }
  return failed;
}

/** Brings what waits to the platform, while the user goes on. */
async function bring({ service, showError }: Service, visitId: string) {
  change(service, visitId, { sending: true });
  const failed = await enqueue(() => sendAll(service, visitId)).finally(() => {
    change(service, visitId, { sending: false });
    changes.note();
  });
  if (failed && SESSION_ENDED.includes(failed.code)) return; // the host has taken over
  if (failed === GONE) showError(GONE);
  await RecordUploads.offer(service, visitId);
}

/** Photos that follow their saved records. Each stays on the phone until the platform has it or the user gives it up. */
export const RecordUploads = {
  /** Finds what was left when the app was last open. */
  async load({ launch: { userId } }: Service) {
    if (userId !== owner) setState({}, true);
    owner = userId;
    const notes = fieldsOf(await JsonStorage.get(photoNotes(userId)).catch(() => undefined));
    const found = Object.entries(notes).map(([visitId, sent]) => {
      const left = listOf<Upload>(sent).map(one => ({ ...one, photo: photoNamed(nameOfPhoto(one.photo)) }));
      return [visitId, { left, all: left.length }];
    });
    if (userId === owner) setState(known => ({ ...Object.fromEntries(found), ...known }));
  },

  /** Takes over the photos of a record, which may be a member's new one. */
  async send(service: Service, visitId: string, photos: readonly NewPhoto[], newFor?: string) {
    if (!photos.length) return;
    const { left = [], all = 0, sending } = getState()[visitId] ?? {};
    change(service, visitId, { left: [...left, ...photos], all: all + photos.length, newFor });
    if (!sending) await bring(service, visitId);
  },

  /** Asks what is to become of photos that haven't gone up. Who doesn't answer is asked again with the record. */
  async offer({ service, ask }: Service, visitId: string) {
    const { left = [], sending } = getState()[visitId] ?? {};
    if (!left.length || sending) return;
    const pressed = await ask({
      title: '照片上传失败',
      text: `病历已保存，但有${left.length}张照片没有上传成功。`,
      buttons: ['放弃', '重试'],
    });
    if (pressed === 0) RecordUploads.drop(service, visitId);
    if (pressed === 1) await bring(service, visitId);
  },

  /** They go with their record, or are given up. */
  drop(service: Service, visitId: string) {
    for (const { photo } of leftOf(visitId)) forgetPhoto(photo);
    change(service, visitId, { left: [] });
  },
};
