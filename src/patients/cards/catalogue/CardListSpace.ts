import { call, type Failure } from '../../../trelliskit/request';
import { fieldsOf, listOf } from '../../../trelliskit/rules/json';
import { defineModel } from '../../../trelliskit/screens/model';
import { variables } from '../../../trelliskit/session';
import { cards } from '../../operations';
import { type HospitalInfo, readHospital } from '../hospital';

interface State {
  /** The edition's hospitals; none before the platform has answered. */
  allDataArray?: readonly HospitalInfo[];
  /** The hospital whose cards are shown. */
  hospitalInfo?: HospitalInfo;
  failed?: Failure;
}

const readHospitals = (sent: unknown) => listOf<HospitalInfo>(fieldsOf(sent).list).map(readHospital);

/** The hospitals of the edition with the cards that each accepts. */
export const CardListSpace = defineModel({} as State, set => {
  let run = 0;
  return {
    async requestCardData() {
      const mine = ++run;
      set({ allDataArray: undefined, hospitalInfo: undefined, failed: undefined });
      const fields = { app: variables.app, pageNo: '0', pageSize: '20' };
      const answer = await call(cards.GetHospitalcards, fields, { read: readHospitals });
      if (mine !== run) return; // the catalogue was left and opened again
      if (!answer.ok) return set({ failed: answer });
      const allDataArray = answer.data ?? [];
      set({ allDataArray, hospitalInfo: allDataArray[0] });
    },

    choose: (hospitalInfo: HospitalInfo) => set({ hospitalInfo }),
  };
});
