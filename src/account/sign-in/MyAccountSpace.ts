import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';

/** The account as the user has changed it here; before that the host's word holds. */
export const MyAccountSpace = defineModel({} as { mobile?: string }, set => ({
  updatePhoneNum: (mobile: string) => set({ mobile }),
}));

/** The account's phone number. */
export const useMobile = () => {
  const { launchText } = useService();
  return MyAccountSpace.use().mobile ?? launchText('mobile');
};

/** Passwords leave the phone only as this. */
export const digestOf = (password: string) => bytesToHex(md5(utf8ToBytes(password)));
