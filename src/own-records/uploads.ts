import { ask } from '../trelliskit/overlay';
import { forgetPhoto, readPhoto } from '../trelliskit/photos';
import { call, SESSION_ENDED } from '../trelliskit/request';
import { changes } from '../trelliskit/request/changes';
import { here, variables } from '../trelliskit/session';
import { defineModel } from '../trelliskit/session/model';
import { records } from './operations';
import { type EmrDocument, isNew } from './record';

interface State {
  /** The records whose photos are on their way. */
  uploading: readonly string[];
}

/** The photos that follow a saved record. */
export const RecordUploads = defineModel({ uploading: [] } as State, (set, get) => {
  /** Sends one after the other, so that one photo is in memory; answers with those that the platform hasn't got. */
  async function sendAll(visitId: string, documents: readonly EmrDocument[]): Promise<EmrDocument[]> {
    // Another service may cover this one before the last has gone.
    const [upload, update, { userId }] = [records.UploadDoc(), records.UpdateDoc(), variables];
    const failed: EmrDocument[] = [];
    for (const document of documents) {
      const { reportClass, reportType } = document;
      const send = async () => {
        if (!isNew(document))
          return call(
            update,
            { docId: document.docId, reportClass, reportType, userId },
            { untouched: true },
          );
        const doc = await readPhoto(document.photo);
        return call(upload, { doc, visitId, reportType, reportClass }, { untouched: true });
      };
      const answer = await send().catch(() => undefined);
      if (answer?.ok) {
        if (isNew(document)) forgetPhoto(document.photo);
      } else if (answer && SESSION_ENDED.includes(answer.code)) {
        return []; // the host has taken over
      } else failed.push(document);
    }
    return failed;
  }

  return {
    /** Brings a saved record's new photos and changed classes to the platform, while the user goes on. */
    async send(visitId: string, documents: readonly EmrDocument[]) {
      let left = documents;
      while (left.length) {
        set({ uploading: [...get().uploading, visitId] });
        left = await here(sendAll(visitId, left));
        set({ uploading: get().uploading.filter(id => id !== visitId) });
        changes.note();
        if (!left.length || !(await wantsToRetry(left.length))) break;
      }
      for (const document of documents) if (isNew(document)) forgetPhoto(document.photo);
    },
  };
});

const wantsToRetry = async (count: number) =>
  (await ask({
    title: '照片上传失败',
    text: `病历已保存，但有${count}张照片没有上传成功。`,
    buttons: ['放弃', '重试'],
  })) === 1;
