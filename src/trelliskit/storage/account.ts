import { deleteAllFiles } from '../device/files';
import { deleteCachedPhotos } from '../device/photos';
import { textOf } from '../rules/json';
import { createTaskQueue } from '../rules/taskQueue';
import { JsonStorage } from '.';

/** Returns the storage key for an account's pending photo uploads. The stored value lists the photos by file name. */
export const pendingPhotosKey = (userId: unknown) => `photos of records: ${textOf(userId)}`;

/** The storage key for the payments that the platform has not confirmed yet. */
export const PENDING_PAYMENTS_KEY = 'pending payments';

/**
 * Deletes the account's pending photo uploads. Also deletes the pending payments, saved reports and cached photos of all
 * accounts.
 */
export async function deleteAccountData(userId: unknown): Promise<void> {
  await Promise.all([
    deleteAllFiles(),
    deleteCachedPhotos(),
    JsonStorage.delete(pendingPhotosKey(userId)).catch(() => {}),
    JsonStorage.delete(PENDING_PAYMENTS_KEY).catch(() => {}),
  ]);
}

const LAST_ACCOUNT_KEY = 'last account';
const enqueue = createTaskQueue();
let hasClearedPhotos = false;

/**
 * Records which account is signed in. Deletes the data of a different account that was signed in before, and cached
 * photos that are no longer needed.
 */
export const prepareAccount = (userId: string) =>
  enqueue(async () => {
    const previousUserId = textOf(await JsonStorage.get(LAST_ACCOUNT_KEY));
    if (previousUserId && previousUserId !== userId) await deleteAccountData(previousUserId);
    // Clear the photo cache only once per app start, because an open form may hold new photos. Keep the photos that are
    // waiting to be uploaded.
    else if (!hasClearedPhotos)
      await deleteCachedPhotos(JSON.stringify(await JsonStorage.get(pendingPhotosKey(userId))));
    hasClearedPhotos = true;
    if (previousUserId !== userId) await JsonStorage.save(LAST_ACCOUNT_KEY, userId);
  });
