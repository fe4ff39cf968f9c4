import { readPhoto } from '../device/photos';
import { type Answer, type Failure, reasonOf, SESSION_ENDED } from '../request';
import { SILENT_FAILURE } from '../rules/answer';
import type { Service } from '../service';
import type { Operation } from '../service/endpoints';

type Send<T> = (content: string, at: number) => Promise<Answer<T>>;

/**
 * Uploads photos as base64 text, one at a time to save memory. Returns the response data of each upload.
 * - A failed upload is retried once automatically.
 * - If the retry fails or the user stops waiting, a dialog lets the user try again or cancel.
 * - The result is `undefined` if the user cancels, the session has ended or a photo can't be read.
 */
export async function sendPhotos<T>(
  { service, busy, toast }: Service,
  photos: readonly string[],
  send: Send<T>,
): Promise<(T | undefined)[] | undefined> {
  const sent: (T | undefined)[] = [];
  let underWay: Promise<Answer<T>> | undefined;
  try {
    while (sent.length < photos.length) {
      const at = sent.length;
      const sendOne = async () => {
        // An upload continues even if the user stops waiting for it. If the user then retries, `??=` reuses that
        // upload, so the photo isn't sent twice.
        underWay ??= send(await readPhoto(photos[at] ?? ''), at);
        const answer = await busy(underWay, `正在上传图片 ${at + 1}/${photos.length}`);
        if (answer !== SILENT_FAILURE) underWay = undefined;
        return answer;
      };
      const first = await sendOne();
      const answer = first.ok || first === SILENT_FAILURE ? first : await sendOne();
      if (answer.ok) sent.push(answer.data);
      else if (SESSION_ENDED.includes(answer.code) || !(await wantsToGoOn(service, answer, at)))
        return undefined;
    }
    return sent;
  } catch {
    toast('图片已失效，请重新选择');
    return undefined;
  }
}

async function wantsToGoOn({ ask }: Service, failed: Failure, at: number) {
  const reason = failed === SILENT_FAILURE ? '' : `：${reasonOf(failed)}`;
  const text = `第${at + 1}张图片没有上传成功${reason}`;
  return (await ask({ title: '图片上传失败', text, buttons: ['取消', '重试'] })) === 1;
}

/**
 * Uploads photos as an order's attachments, using the given operation. Returns the attachment IDs, or `undefined` if
 * the upload is abandoned (see `sendPhotos`).
 */
export function sendAttachments(
  { service, launch, call }: Service,
  photos: readonly string[],
  operation: Operation,
) {
  const { app: appCode, hospitalNo, userId } = launch;
  return sendPhotos(service, photos, async attach => {
    const answer = await call(operation, { appCode, attach, hospitalNo, userId }, { upload: true });
    // Treat a response without an ID as a failure, since the order would be missing the picture.
    return answer.ok && !answer.data ? { ok: false, code: '', message: '' } : answer;
  });
}
