import { forgetFiles } from '../device/files';
import { forgetPhotos } from '../device/photos';
import { textOf } from '../rules/json';
import { createTaskQueue } from '../rules/turns';
import { JsonStorage } from '.';

/** Where is noted which photos an account's records are still to get, by the photos' names. */
export const photoNotes = (userId: unknown) => `photos of records: ${textOf(userId)}`;

/** Takes all of an account off the phone: the reports that were saved, its photos, and what is noted of them. */
export async function forgetAccount(userId: unknown): Promise<void> {
  await Promise.all([forgetFiles(), forgetPhotos(), JsonStorage.delete(photoNotes(userId)).catch(() => {})]);
}

const LAST = 'last account';
const enqueue = createTaskQueue();
let hasBegun = false;

/**
 * An account uses the phone now. What another one has left goes; and at the app's start all photos that no note names,
 * as of a form that was open when the system ended the app.
 */
export const beginAccount = (userId: string) =>
  enqueue(async () => {
    const last = textOf(await JsonStorage.get(LAST));
    if (last && last !== userId) await forgetAccount(last);
    else if (!hasBegun) await forgetPhotos(JSON.stringify(await JsonStorage.get(photoNotes(userId))));
    hasBegun = true;
    if (last !== userId) await JsonStorage.save(LAST, userId);
  });
