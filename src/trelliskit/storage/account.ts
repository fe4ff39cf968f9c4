import { forgetFiles } from '../device/files';
import { forgetPhotos } from '../device/photos';
import { textOf } from '../rules/json';
import { createTaskQueue } from '../rules/turns';
import { JsonStorage } from '.';

/** Returns the storage key for an account's pending photo uploads. The stored value lists the photos by file name. */
export const photoNotes = (userId: unknown) => `photos of records: ${textOf(userId)}`;

/** Deletes all saved reports and cached photos from the phone, and the account's list of pending photo uploads. */
export async function forgetAccount(userId: unknown): Promise<void> {
  await Promise.all([forgetFiles(), forgetPhotos(), JsonStorage.delete(photoNotes(userId)).catch(() => {})]);
}

const LAST = 'last account';
const enqueue = createTaskQueue();
let hasBegun = false;

/**
 * Stores the ID of the signed-in account and cleans up. If the account has changed, deletes the previous account's
 * data. If the account is unchanged, the first call after app start deletes the cached photos, except those awaiting
 * upload.
 */
export const beginAccount = (userId: string) =>
  enqueue(async () => {
    const last = textOf(await JsonStorage.get(LAST));
    if (last && last !== userId) await forgetAccount(last);
    else if (!hasBegun) await forgetPhotos(JSON.stringify(await JsonStorage.get(photoNotes(userId))));
    hasBegun = true;
    if (last !== userId) await JsonStorage.save(LAST, userId);
  });
