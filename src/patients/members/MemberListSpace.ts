import { useState } from 'react';
import type { Failure, Result } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { isOutcomeUnknown, NO_MEMBERS } from '../../trelliskit/rules/answer';
import { listOf, numberOf, parseJson } from '../../trelliskit/rules/json';
import { useReloadAfterChanges } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import { members } from '../operations';
import { tellOutcome } from './hostNews';
import { documentsOf, type MemberInfo, readMember } from './member';

/** Parses the member list, including each member's ID documents. Returns `undefined` if the data isn't a list. */
const readMembers = (raw: unknown) =>
  Array.isArray(raw)
    ? listOf(raw)
        .map(readMember)
        .map(member => ({ ...member, authenticatedIdNos: documentsOf(member) }))
    : undefined;

interface State {
  /** The account's members. `undefined` until the list has been loaded from the platform or supplied by the host. */
  dataSource?: readonly MemberInfo[];
  failure?: Failure;
  loading: boolean;
}

/** Holds the account's members. The member list screen and the screens that edit members share this state. */
export const MemberListSpace = defineModel(
  { loading: false } as State,
  (set, get, { service, launch, call }) => {
    let run = 0;
    /**
     * The value of `changes.count()` when the member list was last requested. If the count has risen since then, the
     * list may be out of date.
     */
    let since: number | undefined;
    /**
     * Set when a write request gets no readable response. Cleared once the reloaded member list shows the request's
     * outcome. `before` is the member list from before the request.
     */
    let inDoubt: { before: readonly MemberInfo[]; newsOfCard?(): void } | undefined;

    /**
     * True if the host supplied the member list. Such a list is not reloaded after write requests, because the services
     * that accept a list from the host don't edit members.
     */
    let isGiven = false;
    const isOld = () => !isGiven && since !== changes.count();

    async function reload() {
      const mine = ++run;
      since = changes.count();
      set({ loading: true });
      const { app, userId } = launch;
      const result = await call(members.GetMemberList, { app, userId }, { parse: readMembers });
      if (mine !== run) return;
      if (!result.ok && result.code !== NO_MEMBERS) return set({ failure: result, loading: false });
      // Use an empty list for the error code `NO_MEMBERS`. Keep the current members if a successful response has no
      // list.
      const dataSource = (result.ok ? (result.data ?? get().dataSource) : undefined) ?? [];
      set({ dataSource, failure: undefined, loading: false });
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

    /** Starts the first load of the member list. Does nothing if the list has already been requested. */
    function load() {
      if (!run) reload();
    }

    return {
      reload,
      load,
      /** Uses the member list from the launch parameters if the host supplied one; otherwise loads the list. */
      loadUnlessGiven() {
        const given = listOf(parseJson(launch.memberList));
        if (!given.length) return load();
        isGiven = true;
        set({ dataSource: given.map(readMember) });
      },
      isOld,
      /**
       * Notifies the host of the outcome of a write request that got no readable response. The outcome is found by
       * comparing the earlier member list (`before`) with the reloaded list.
       */
      clearUp(before: readonly MemberInfo[] = [], newsOfCard?: () => void) {
        inDoubt = { before: inDoubt?.before ?? before, newsOfCard };
        if (isOld()) reload();
        else if (!get().loading && !get().failure) settleDoubt(); // the list has already been reloaded
      },
      known: () => get().dataSource,
      failure: () => get().failure,

      // The next four functions update the local list without a request, so that the user sees an edit before the list
      // reloads.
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

/**
 * Returns the member list with its loading and failure state. Reloads the list after a write request, unless the host
 * supplied the list.
 */
export function useMemberList() {
  const service = useService();
  const { dataSource, failure, loading } = MemberListSpace.use();
  useReloadAfterChanges(
    MemberListSpace.actionsFor(service).isOld,
    MemberListSpace.actionsFor(service).reload,
  );
  return { data: dataSource, failure, loading, reload: MemberListSpace.actionsFor(service).reload };
}

type Named = Pick<MemberInfo, 'pid' | 'name'>;
/** Identifies a member in a list. A hospital's own system may send members without a `pid`. */
const keyOf = ({ pid, name }: Named) => pid || name;

/**
 * Tracks which member is selected, initially the first in `list`. The selection is not stored by position, because a
 * reloaded list may be in a different order.
 */
export function useShownMember<M extends Named>(list: readonly M[] = []) {
  const [key, setKey] = useState<string>();
  const member = list.find(known => keyOf(known) === key) ?? list[0];
  const show = (next?: M) => next && setKey(keyOf(next));
  if (member && keyOf(member) !== key) show(member);
  return { member, choose: (index: number) => show(list[index]) };
}

/**
 * Wraps a request that changes a member or card. If the request gets no readable response, the member list is reloaded
 * and the host is told what changed. Returns the request's result unchanged. Example:
 * `await clearedUp(service, send(members.EditPatient, fields))`
 */
export async function clearedUp<T>(
  service: Service,
  change: Promise<Result<T>>,
  newsOfCard?: () => void,
): Promise<Result<T>> {
  const list = MemberListSpace.actionsFor(service);
  const before = list.known();
  const result = await change;
  if (isOutcomeUnknown(result)) list.clearUp(before, newsOfCard);
  return result;
}
