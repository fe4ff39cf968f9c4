import { call, type Failure } from '../../../trelliskit/request';
import { eachOf, fieldsOf } from '../../../trelliskit/rules/json';
import { defineModel } from '../../../trelliskit/screens/model';
import { variables } from '../../../trelliskit/session';
import { cards } from '../../operations';
import { type HospitalInfo, readHospital } from '../hospital';

interface State {
  /** The edition's hospitals with the cards that each accepts; none before the platform's first answer. */
  allDataArray?: readonly HospitalInfo[];
  failed?: Failure;
  loading: boolean;
}

const readHospitals = (sent: unknown) => eachOf(readHospital)(fieldsOf(sent).list);

/** The edition's hospitals. What an earlier visit to the catalogue brought stays until the next answer. */
export const CardListSpace = defineModel({ loading: true } as State, set => {
  let run = 0;
  return {
    async requestCardData() {
      const mine = ++run;
      set({ loading: true });
      const fields = { app: variables.app, pageNo: '0', pageSize: '20' };
      const answer = await call(cards.GetHospitalcards, fields, { read: readHospitals });
      if (mine !== run) return; // the catalogue was left and opened again
      if (answer.ok) set({ allDataArray: answer.data ?? [], failed: undefined, loading: false });
      else set({ failed: answer, loading: false });
    },
  };
});
