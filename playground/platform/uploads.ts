import type { Account } from './account';
import { perAccount } from './perAccount';

const picturesOf = perAccount((): string[] => []);

/** Stores a picture that the user has uploaded as base64 text, and returns its ID. */
export const keepPicture = (account: Account, base64: unknown) =>
  `picture-${picturesOf(account).push(String(base64))}`;

/** Returns an uploaded picture as base64 text. */
export const findPicture = (account: Account, id: unknown) =>
  picturesOf(account)[Number(String(id).replace('picture-', '')) - 1];

/** Returns the attachments of an order, given the IDs of the pictures that were uploaded for it. */
export const attachmentsOf = (account: Account, attachIds: unknown) =>
  (attachIds as unknown[]).map(id => ({ attachUrl: `data:image/jpeg;base64,${findPicture(account, id)}` }));
