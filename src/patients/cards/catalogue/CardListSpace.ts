import type { Failure } from '../../../trelliskit/request';
import { defineModel } from '../../../trelliskit/service/model';
import { type HospitalInfo, loadHospitals } from '../cardHospitals';

interface State {
  /** The edition's hospitals with the cards that each accepts; none before the platform's first answer. */
  allDataArray?: readonly HospitalInfo[];
  failed?: Failure;
  loading: boolean;
}

/** The edition's hospitals. What an earlier visit to the catalogue brought stays until the next answer. */
export const CardListSpace = defineModel({ loading: true } as State, (set, _, service) => {
  let run = 0;
  return {
    async requestCardData() {
      const mine = ++run;
      set({ loading: true });
      const answer = await loadHospitals(service);
      if (mine !== run) return; // the catalogue was left and opened again
      if (answer.ok) set({ allDataArray: answer.data ?? [], failed: undefined, loading: false });
      else set({ failed: answer, loading: false });
    },
  };
});
