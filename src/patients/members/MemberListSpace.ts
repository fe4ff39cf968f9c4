import { call, type Failure } from '../../trelliskit/request';
import { listOf, numberOf, readJson } from '../../trelliskit/rules/json';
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
    const { app, userId } = variables;
    const answer = await call(members.GetMemberList, { app, userId });
    if (mine !== run) return;
    if (!answer.ok && answer.code !== NO_MEMBERS) return set({ failed: answer, loading: false });
    // A success without a list changes nothing of what is known.
    const known = answer.ok ? get().dataSource : [];
    const dataSource = listOf(Array.isArray(answer.data) ? answer.data : known)
      .map(readMember)
      .map(member => ({ ...member, authenticatedIdNos: documentsOf(member) }));
    set({ dataSource, failed: undefined, loading: false });
  }

  const change = (pid: string, part: Partial<MemberInfo>) =>
    set({
      dataSource: get().dataSource?.map(member => (member.pid === pid ? { ...member, ...part } : member)),
    });

  /** The first load of a launch; it may be under way before the list is drawn. */
  function load() {
    if (!run) reload();
  }

  return {
    reload,
    load,
    /** The same for services that some hosts give the members along. */
    loadUnlessGiven() {
      const given = listOf(readJson(variables.memberList));
      if (given.length) set({ dataSource: given.map(readMember) });
      else load();
    },
    known: () => get().dataSource,
    failure: () => get().failed,
    hasHolder: () => !!get().dataSource?.some(isHolder),

    // What another screen learned or did shows at once: the platform's next list may take its time.
    change,
    countNewCard(pid: string) {
      const known = get().dataSource?.find(member => member.pid === pid)?.bindCardCount;
      change(pid, { bindCardFlag: '1', bindCardCount: (numberOf(known) ?? 0) + 1 });
    },
    add(member: MemberInfo) {
      const { dataSource } = get();
      set({ dataSource: dataSource && [...dataSource, member] });
    },
    remove(pid: string) {
      set({ dataSource: get().dataSource?.filter(member => member.pid !== pid) });
    },
  };
});

/** The list as screens show it: waiting, failed, or the account's members. */
export function useMemberList() {
  const { dataSource, failed, loading } = MemberListSpace.use();
  return { data: dataSource, failed, loading, reload: MemberListSpace.reload };
}
