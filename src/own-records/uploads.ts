import { create } from 'zustand';
import { ask } from '../trelliskit/overlay';
import { forgetPhoto, readPhoto } from '../trelliskit/photos';
import { call, type Failure, SESSION_ENDED, tell } from '../trelliskit/request';
import { changes } from '../trelliskit/request/changes';
import { isLost, LOST } from '../trelliskit/rules/answer';
import { fieldsOf, listOf } from '../trelliskit/rules/json';
import { takingTurns } from '../trelliskit/rules/turns';
import { here, variables } from '../trelliskit/session';
import { JsonStorage } from '../trelliskit/storage';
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

/** How far they have come. */
export const stateOf = ({ sending, all, left }: Waiting) =>
  sending ? `上传中... ${all - left.length}/${all}` : `${left.length}张照片未上传`;

const leftOf = (visitId: string) => getState()[visitId]?.left ?? [];

/** Where the phone notes what waits: however often the app is closed, no photo is forgotten. */
const shelf = () => `photos of records: ${variables.userId}`;

function change(key: string, visitId: string, to: Partial<Waiting>) {
  const { [visitId]: before = { left: [], all: 0 }, ...others } = getState();
  const after = { ...before, ...to };
  const { left, sending } = after;
  setState(left.length || sending ? { ...others, [visitId]: after } : others, true);
  if (to.left) JsonStorage.update(key, { [visitId]: left.length ? left : undefined }).catch(() => {});
}

/** Two records' photos beside each other would only slow each other down. */
const inTurn = takingTurns();

const GONE: Failure = { ...LOST, message: '有照片已不在手机上，请重新添加' };

/** Where a record's photos go; another service may cover this one before the last has gone. */
const roadTo = (visitId: string) => ({
  visitId,
  key: shelf(),
  detail: records.DetailEmr(),
  upload: records.UploadDoc(),
});

/** Sends one after the other, so that one photo is in memory; answers with what went wrong, beside refusals. */
async function sendAll({ visitId, key, detail, upload }: ReturnType<typeof roadTo>) {
  const countDocuments = () =>
    call(detail, { visitId }, { untouched: true, read: sent => documentsOf(readDetail(sent)).length });
  const put = (photo: string, ...now: Upload[]) =>
    change(key, visitId, { left: leftOf(visitId).flatMap(one => (one.photo === photo ? now : one)) });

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
      const answer = await call(upload, fields, { untouched: true, upload: true });
      if (isLost(answer)) {
        const now = await countDocuments();
        if (!now.ok || (now.data ?? 0) <= had) return LOST;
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
async function bring(visitId: string) {
  const road = roadTo(visitId);
  change(road.key, visitId, { sending: true });
  const sent = inTurn(() => sendAll(road)).finally(() => {
    change(road.key, visitId, { sending: false });
    changes.note();
  });
  const failed = await here(sent);
  if (failed && SESSION_ENDED.includes(failed.code)) return; // the host has taken over
  if (failed === GONE) tell(GONE);
  await RecordUploads.offer(visitId);
}

/** Photos that follow their saved records. Each stays on the phone until the platform has it or the user gives it up. */
export const RecordUploads = {
  /** Finds what was left when the app was last open. */
  async load() {
    const kept = fieldsOf(await JsonStorage.get(shelf()).catch(() => undefined));
    const found = Object.entries(kept).map(([visitId, sent]) => {
      const left = listOf<Upload>(sent);
      return [visitId, { left, all: left.length }];
    });
    setState(known => ({ ...Object.fromEntries(found), ...known }));
  },

  /** Takes over the photos of a record, which may be a member's new one. */
  async send(visitId: string, photos: readonly NewPhoto[], newFor?: string) {
    if (!photos.length) return;
    const { left = [], all = 0, sending } = getState()[visitId] ?? {};
    change(shelf(), visitId, { left: [...left, ...photos], all: all + photos.length, newFor });
    if (!sending) await bring(visitId);
  },

  /** Asks what is to become of photos that haven't gone up. Who doesn't answer is asked again with the record. */
  async offer(visitId: string) {
    const { left = [], sending } = getState()[visitId] ?? {};
    if (!left.length || sending) return;
    const pressed = await ask({
      title: '照片上传失败',
      text: `病历已保存，但有${left.length}张照片没有上传成功。`,
      buttons: ['放弃', '重试'],
    });
    if (pressed === 0) RecordUploads.drop(visitId);
    if (pressed === 1) await bring(visitId);
  },

  /** They go with their record, or are given up. */
  drop(visitId: string) {
    for (const { photo } of leftOf(visitId)) forgetPhoto(photo);
    change(shelf(), visitId, { left: [] });
  },
};
