import { forgetFiles } from '../device/files';
import { forgetPhotos } from '../device/photos';
import { textOf } from '../rules/json';
import { createTaskQueue } from '../rules/turns';
import { JsonStorage } from '.';

/** Returns the storage key for an account's pending photo uploads. The stored value lists the photos by file name. */
export const photoNotes = (userId: unknown) => `photos of records: ${textOf(userId)}`;

/** Deletes the account's list of pending photo uploads. Also deletes all saved reports and cached photos. */
export async function forgetAccount(userId: unknown): Promise<void> {
  await Promise.all([forgetFiles(), forgetPhotos(), JsonStorage.delete(photoNotes(userId)).catch(() => {})]);
}

const LAST = 'last account';
const enqueue = createTaskQueue();
let hasBegun = false;

/** Records which account is signed in, and deletes leftover data. */
export const beginAccount = (userId: string) =>
  enqueue(async () => {
    const last = textOf(await JsonStorage.get(LAST));
    // After a change of account, delete the previous account's data.
    if (last && last !== userId) await forgetAccount(last);
    // If the account is unchanged, clear the photo cache once per app start. Keep photos that are waiting to upload.
    else if (!hasBegun) await forgetPhotos(JSON.stringify(await JsonStorage.get(photoNotes(userId))));
    hasBegun = true;
    if (last !== userId) await JsonStorage.save(LAST, userId);
  });
