import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';

/** Account changes made in this service. Until the user changes the phone number, the host's value applies. */
export const MyAccountSpace = defineModel({} as { mobile?: string }, set => ({
  updatePhoneNum: (mobile: string) => set({ mobile }),
}));

/** Returns the account's current phone number. */
export const useMobile = () => {
  const { launchText } = useService();
  return MyAccountSpace.use().mobile ?? launchText('mobile');
};

/** Returns the MD5 digest of a password. Passwords are only ever sent in this form. */
export const digestOf = (password: string) => bytesToHex(md5(utf8ToBytes(password)));
