import { defineModel } from '../../trelliskit/service/model';
import type { Said } from './order';

interface Draft {
  said: Said;
  purpose: string;
  /** What became of it: it is only of use again when this order has run out. */
  order?: string;
}

/**
 * What was written for a member whose hour has gone, by his number: his next application begins with it. It is kept
 * for as long as the service is open.
 */
export const drafts = defineModel({ kept: {} as Readonly<Record<string, Draft>> }, (set, get) => ({
  keep: (pid: string, draft: Draft) => set({ kept: { ...get().kept, [pid]: draft } }),
  ranOut(order: string) {
    const { kept } = get();
    const [pid, draft] = Object.entries(kept).find(([, { order: made }]) => made === order) ?? [];
    if (pid && draft) set({ kept: { ...kept, [pid]: { ...draft, order: undefined } } });
  },
}));
