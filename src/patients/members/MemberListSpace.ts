import { useState } from 'react';
import type { Answer, Failure } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { listOf, numberOf, readJson } from '../../trelliskit/rules/json';
import { useAfterChanges } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import { members } from '../operations';
import { tellOutcome } from './hostNews';
import { documentsOf, type MemberInfo, readMember } from './member';

const NO_MEMBERS = '62';

/** The members as the platform lists them, each with its documents; nothing for an answer without a list. */
const readMembers = (sent: unknown) =>
  Array.isArray(sent)
    ? listOf(sent)
        .map(readMember)
        .map(member => ({ ...member, authenticatedIdNos: documentsOf(member) }))
    : undefined;

interface State {
  /** The account's members in the platform's order; none before its first answer. */
  dataSource?: readonly MemberInfo[];
  failed?: Failure;
  loading: boolean;
}

/** The account's members, for the list and for the screens that change them. */
export const MemberListSpace = defineModel(
  { loading: false } as State,
  (set, get, { service, launch, call }) => {
    let run = 0;
    /** How many changes there had been when the list was asked for. */
    let since: number | undefined;
    /** A change had no answer, and the host hasn't heard what has come of it: who was there before it. */
    let inDoubt: { before: readonly MemberInfo[]; newsOfCard?(): void } | undefined;

    /** A list from the host is never reloaded: the services that receive one don't change members. */
    let isGiven = false;
    const isOld = () => !isGiven && since !== changes.count();

    async function reload() {
      const mine = ++run;
      since = changes.count();
      set({ loading: true });
      const { app, userId } = launch;
      const answer = await call(members.GetMemberList, { app, userId }, { read: readMembers });
      if (mine !== run) return;
      if (!answer.ok && answer.code !== NO_MEMBERS) return set({ failed: answer, loading: false });
      // A success without a list changes nothing of what is known.
      const dataSource = (answer.ok ? (answer.data ?? get().dataSource) : undefined) ?? [];
      set({ dataSource, failed: undefined, loading: false });
      settleDoubt();
    }

    function settleDoubt() {
      if (inDoubt) tellOutcome(service, inDoubt.before, get().dataSource ?? [], inDoubt.newsOfCard);
      inDoubt = undefined;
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
        const given = listOf(readJson(launch.memberList));
        if (!given.length) return load();
        isGiven = true;
        set({ dataSource: given.map(readMember) });
      },
      isOld,
      /** Asks the platform what has come of a change without an answer, and tells the host. */
      clearUp(before: readonly MemberInfo[] = [], newsOfCard?: () => void) {
        inDoubt = { before: inDoubt?.before ?? before, newsOfCard };
        if (isOld()) reload();
        else if (!get().loading && !get().failed) settleDoubt(); // the list has been renewed meanwhile
      },
      known: () => get().dataSource,
      failure: () => get().failed,

      // What another screen learned or did shows at once: the platform's next list may take its time.
      change,
      countNewCard(pid: string) {
        const known = get().dataSource?.find(member => member.pid === pid)?.bindCardCount;
        change(pid, { bindCardFlag: '1', bindCardCount: (numberOf(known) ?? 0) + 1 });
      },
      add(member: MemberInfo) {
        const others = get().dataSource?.filter(({ pid }) => pid !== member.pid);
        set({ dataSource: others && [...others, member] });
      },
      remove(pid: string) {
        set({ dataSource: get().dataSource?.filter(member => member.pid !== pid) });
      },
    };
  },
);

/** The list as screens show it: waiting, failed, or the account's members. After a change it loads anew by itself. */
export function useMemberList() {
  const service = useService();
  const { dataSource, failed, loading } = MemberListSpace.use();
  useAfterChanges(MemberListSpace.of(service).isOld, MemberListSpace.of(service).reload);
  return { data: dataSource, failed, loading, reload: MemberListSpace.of(service).reload };
}

/**
 * The member on screen, initially the first one. The member is kept by `pid`, because a reloaded list may have another
 * order.
 */
export function useShownMember(list: readonly MemberInfo[] = []) {
  const [pid, choose] = useState<string>();
  const member = list.find(known => known.pid === pid) ?? list[0];
  if (member && member.pid !== pid) choose(member.pid);
  return { member, choose: (index: number) => choose(list[index]?.pid ?? pid) };
}

/** Every change of a member or a card: `await clearedUp(send(members.EditPatient, fields))`. */
export async function clearedUp<T>(
  service: Service,
  change: Promise<Answer<T>>,
  newsOfCard?: () => void,
): Promise<Answer<T>> {
  const list = MemberListSpace.of(service);
  const before = list.known();
  const answer = await change;
  if (isOutcomeUnknown(answer)) list.clearUp(before, newsOfCard);
  return answer;
}
