import { readPhoto } from '../device/photos';
import { errorMessageOf, type Failure, type Result, SESSION_ENDED_CODES } from '../request';
import { SILENT_FAILURE } from '../rules/result';
import type { Service } from '../service';
import type { Operation } from '../service/endpoints';

type UploadPhoto<T> = (content: string, index: number) => Promise<Result<T>>;

/**
 * Uploads photos as base64 text, one at a time to save memory. Returns the response data of each upload.
 * - A failed upload is retried once automatically.
 * - If the retry fails or the user stops waiting, a dialog lets the user try again or cancel.
 * - The result is `undefined` if the user cancels, the session has ended or a photo can't be read.
 */
export async function uploadPhotos<T>(
  { service, busy, toast }: Service,
  photos: readonly string[],
  upload: UploadPhoto<T>,
): Promise<(T | undefined)[] | undefined> {
  const responseData: (T | undefined)[] = [];
  let pendingUpload: Promise<Result<T>> | undefined;
  try {
    while (responseData.length < photos.length) {
      const index = responseData.length;
      const tryUpload = async () => {
        // An upload continues even if the user stops waiting for it. If the user then retries, `??=` reuses that
        // upload, so the photo isn't sent twice.
        pendingUpload ??= upload(await readPhoto(photos[index] ?? ''), index);
        const result = await busy(pendingUpload, `正在上传图片 ${index + 1}/${photos.length}`);
        if (result !== SILENT_FAILURE) pendingUpload = undefined;
        return result;
      };
      const firstResult = await tryUpload();
      const result = firstResult.ok || firstResult === SILENT_FAILURE ? firstResult : await tryUpload();
      if (result.ok) responseData.push(result.data);
      else if (SESSION_ENDED_CODES.includes(result.code) || !(await confirmRetry(service, result, index)))
        return undefined;
    }
    return responseData;
  } catch {
    toast('图片已失效，请重新选择');
    return undefined;
  }
}

async function confirmRetry({ showDialog }: Service, failure: Failure, index: number) {
  const reason = failure === SILENT_FAILURE ? '' : `：${errorMessageOf(failure)}`;
  const text = `第${index + 1}张图片没有上传成功${reason}`;
  return (await showDialog({ title: '图片上传失败', text, buttons: ['取消', '重试'] })) === 1;
}

/**
 * Uploads photos as an order's attachments, using the given operation. Returns the attachment IDs, or `undefined` if
 * the upload is abandoned (see `uploadPhotos`).
 */
export function uploadAttachments(
  { service, launch, call }: Service,
  photos: readonly string[],
  operation: Operation,
) {
  const { app: appCode, hospitalNo, userId } = launch;
  return uploadPhotos(service, photos, async content => {
    const result = await call(
      operation,
      { appCode, attach: content, hospitalNo, userId },
      { isUpload: true },
    );
    // Treat a response without an ID as a failure, since the order would be missing the picture.
    return result.ok && !result.data ? { ok: false, code: '', message: '' } : result;
  });
}
