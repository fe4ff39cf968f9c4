import { defineModel } from '../../trelliskit/data';
import { type Answer, call, type Failure } from '../../trelliskit/request';
import { variables } from '../../trelliskit/session';
import { type HospitalInfo, readHospital } from '../hospital';

interface State {
  /** The edition's hospitals; none before the platform has answered. */
  allDataArray?: readonly HospitalInfo[];
  /** The hospital whose cards are shown. */
  hospitalInfo?: HospitalInfo;
  failed?: Failure;
}

/** The hospitals of the edition with the cards that each accepts. */
export const CardListSpace = defineModel({} as State, set => ({
  async requestCardData(): Promise<Answer<unknown>> {
    set({ allDataArray: undefined, hospitalInfo: undefined, failed: undefined });
    const fields = { app: variables.app, pageNo: '0', pageSize: '20' };
    const answer = await call<{ list?: unknown[] }>('GetHospitalcards', fields);
    if (answer.ok) {
      const allDataArray = (answer.data?.list ?? []).map(readHospital);
      set({ allDataArray, hospitalInfo: allDataArray[0] });
    } else {
      set({ failed: answer });
    }
    return answer;
  },

  choose: (hospitalInfo: HospitalInfo) => set({ hospitalInfo }),
}));
