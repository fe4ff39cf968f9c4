import { memberEndpoints } from '../../src/Mine/endpoints';
import type { Answers } from './index';

export const memberAnswers: Answers = {
  endpoints: memberEndpoints,
  operations: {
    GetMemberList: (_, { members }) => members,
  },
};
