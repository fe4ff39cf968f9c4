import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';

/** Holds the account's new phone number after a change, because the launch parameter `mobile` still has the old one. */
export const accountStore = defineModel({} as { mobile?: string }, set => ({
  setMobile: (mobile: string) => set({ mobile }),
}));

export const useAccountPhoneNumber = () => {
  const { launchText } = useService();
  return accountStore.use().mobile ?? launchText('mobile');
};

/** Returns the MD5 digest of an account password. The digest is sent instead of the plain text. */
export const digestOf = (password: string) => bytesToHex(md5(utf8ToBytes(password)));
