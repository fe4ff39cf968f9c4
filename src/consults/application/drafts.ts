import { defineModel } from '../../trelliskit/service/model';
import { billOf, loadConsult } from '../rooms/order';
import type { FormInput } from './form';

interface Draft {
  input: FormInput;
  purpose: string;
  /** ID of the order created from this draft. While `orderId` is set, the draft does not prefill the form. */
  orderId?: string;
}

const unpaidStates: readonly string[] = ['overdue', 'expired', 'cancelled'];

/**
 * Drafts of the consultation application form, by member ID. A draft prefills the form when the member applies again
 * after an unsuccessful booking. Drafts are kept until the service closes.
 */
export const drafts = defineModel(
  { byMember: {} as Readonly<Record<string, Draft>> },
  (set, get, service) => ({
    save: (pid: string, draft: Draft) => set({ byMember: { ...get().byMember, [pid]: draft } }),
    /**
     * Reloads the order created from the member's draft. If the order has expired or been cancelled, clears `orderId`
     * so that the draft prefills the form again.
     */
    async restoreIfUnpaid(pid: string) {
      const { [pid]: draft } = get().byMember;
      if (!draft?.orderId) return;
      const order = await loadConsult(service, draft.orderId);
      if (!order.ok || !order.data || !unpaidStates.includes(billOf(order.data).state)) return;
      // Keep a draft that was saved while the order was loading.
      if (get().byMember[pid] === draft)
        set({ byMember: { ...get().byMember, [pid]: { ...draft, orderId: undefined } } });
    },
  }),
);
