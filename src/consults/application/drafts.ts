import { defineModel } from '../../trelliskit/service/model';
import { billOf, loadConsult } from '../rooms/order';
import type { Said } from './order';

interface Draft {
  said: Said;
  purpose: string;
  /** What became of it: it is only of use again when this order won't be. */
  order?: string;
}

const off: readonly string[] = ['over', 'ranOut', 'cancelled'];

/**
 * What was written for a member whose hour has gone, by his number: his next application begins with it. It is kept
 * for as long as the service is open.
 */
export const drafts = defineModel({ kept: {} as Readonly<Record<string, Draft>> }, (set, get, service) => ({
  keep: (pid: string, draft: Draft) => set({ kept: { ...get().kept, [pid]: draft } }),
  /** The time to pay may have run out while nobody was looking. */
  async look(pid: string) {
    const { [pid]: draft } = get().kept;
    const made = draft?.order ? await loadConsult(service, draft.order) : undefined;
    if (!draft || !made?.ok || !made.data || !off.includes(billOf(made.data).state)) return;
    if (get().kept[pid] === draft) set({ kept: { ...get().kept, [pid]: { ...draft, order: undefined } } });
  },
}));
