import { defineModel } from '../../trelliskit/service/model';
import { billOf, loadConsult } from '../rooms/order';
import type { FormInput } from './form';

interface Draft {
  input: FormInput;
  purposeName: string;
  /** ID of the order created from this draft. While `orderId` is set, the draft does not prefill the form. */
  orderId?: string;
}

const lapsedStates: readonly string[] = ['overdue', 'expired', 'cancelled'];

/**
 * Drafts of the consultation application form, by member ID. A draft prefills the form when the member applies again
 * after an unsuccessful booking. Drafts are kept until the service closes.
 */
export const draftStore = defineModel(
  { draftsByMember: {} as Readonly<Record<string, Draft>> },
  (set, get, service) => ({
    save: (pid: string, draft: Draft) => set({ draftsByMember: { ...get().draftsByMember, [pid]: draft } }),
    /**
     * Reloads the order created from the member's draft. If the order has expired or been cancelled, clears `orderId`
     * so that the draft prefills the form again.
     */
    async restoreIfLapsed(pid: string) {
      const { [pid]: draft } = get().draftsByMember;
      if (!draft?.orderId) return;
      const result = await loadConsult(service, draft.orderId);
      if (!result.ok || !result.data || !lapsedStates.includes(billOf(result.data).state)) return;
      // Keep a draft that was saved while the order was loading.
      if (get().draftsByMember[pid] === draft)
        set({ draftsByMember: { ...get().draftsByMember, [pid]: { ...draft, orderId: undefined } } });
    },
  }),
);
