import { defineModel } from '../../trelliskit/service/model';
import { billOf, loadConsult } from '../rooms/order';
import type { Said } from './order';

interface Draft {
  said: Said;
  purpose: string;
  /** ID of the order created from this draft. While `order` is set, the draft does not prefill the form. */
  order?: string;
}

const off: readonly string[] = ['over', 'ranOut', 'cancelled'];

/**
 * Drafts of the consultation application form, by member ID. A draft prefills the form when the member applies again
 * after an unsuccessful booking. Drafts are kept until the service closes.
 */
export const drafts = defineModel({ kept: {} as Readonly<Record<string, Draft>> }, (set, get, service) => ({
  keep: (pid: string, draft: Draft) => set({ kept: { ...get().kept, [pid]: draft } }),
  /**
   * Reloads the order created from the member's draft. If the order has expired or been cancelled, clears `order` so
   * that the draft prefills the form again.
   */
  async look(pid: string) {
    const { [pid]: draft } = get().kept;
    const made = draft?.order ? await loadConsult(service, draft.order) : undefined;
    if (!draft || !made?.ok || !made.data || !off.includes(billOf(made.data).state)) return;
    if (get().kept[pid] === draft) set({ kept: { ...get().kept, [pid]: { ...draft, order: undefined } } });
  },
}));
