import type { Failure } from '../../../trelliskit/request';
import { defineModel } from '../../../trelliskit/service/model';
import { type HospitalInfo, loadHospitals } from '../cardHospitals';

interface HospitalListState {
  /** The edition's hospitals with their card types; `undefined` until the first successful load. */
  hospitals?: readonly HospitalInfo[];
  failure?: Failure;
  loading: boolean;
}

/**
 * Holds the edition's hospitals for the hospital card catalogue. During a reload, the previous list is kept until the
 * new list arrives.
 */
export const hospitalStore = defineModel({ loading: true } as HospitalListState, (set, _, service) => {
  let latestRequestNumber = 0;
  return {
    async reload() {
      const requestNumber = ++latestRequestNumber;
      set({ loading: true });
      const result = await loadHospitals(service);
      if (requestNumber !== latestRequestNumber) return; // stale response: a newer request has started
      if (result.ok) set({ hospitals: result.data ?? [], failure: undefined, loading: false });
      else set({ failure: result, loading: false });
    },
  };
});
