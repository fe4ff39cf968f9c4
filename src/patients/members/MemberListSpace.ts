import { call, type Failure } from '../../trelliskit/request';
import { defineModel } from '../../trelliskit/screens/model';
import { variables } from '../../trelliskit/session';
import { members } from '../operations';
import { documentsOf, isHolder, type MemberInfo, readMember } from './member';

const NO_MEMBERS = '62';

interface State {
  /** The account's members in the platform's order; none before its first answer. */
  dataSource?: readonly MemberInfo[];
  failed?: Failure;
  loading: boolean;
}

/** The account's members, for the list and for the screens that change them. */
export const MemberListSpace = defineModel({ loading: false } as State, (set, get) => {
  let run = 0;

  async function reload() {
    const mine = ++run;
    set({ loading: true });
    const launch = variables; // another may have begun by the time of the answer
    const { app, userId } = launch;
    const answer = await call(members.GetMemberList, { app, userId });
    if (mine !== run) return;
    if (!answer.ok && answer.code !== NO_MEMBERS) return set({ failed: answer, loading: false });
    // A success without a list changes nothing of what is known.
    const known = answer.ok ? (get().dataSource ?? []) : [];
    const dataSource = (Array.isArray(answer.data) ? answer.data : known)
      .map(readMember)
      .map(member => ({ ...member, authenticatedIdNos: documentsOf(member) }));
    launch.isHaveSelf = dataSource.some(isHolder) ? '1' : '0';
    set({ dataSource, failed: undefined, loading: false });
  }

  return {
    reload,
    /** The first load of a launch; it may be under way before the list is drawn. */
    load() {
      if (!run) reload();
    },

    // What another screen learned or did shows at once: the platform's next list may take its time.
    change(pid: string, part: Partial<MemberInfo>) {
      set({
        dataSource: get().dataSource?.map(member => (member.pid === pid ? { ...member, ...part } : member)),
      });
    },
    remove(pid: string) {
      set({ dataSource: get().dataSource?.filter(member => member.pid !== pid) });
    },
  };
});
