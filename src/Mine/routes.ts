import { CreateMemberPage } from './create/CreateMemberPage';
import { MemberListPage } from './list/MemberListPage';

/** The screens of members and their cards, the same in both services. */
export const memberRoutes = {
  MemberListPage,
  CreateMemberPage,
};
