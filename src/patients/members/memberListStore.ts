import { useState } from 'react';
import type { Failure, Result } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { isSameValue, listOf, numberOf, parseJson } from '../../trelliskit/rules/json';
import { isOutcomeUnknown, NO_MEMBERS_CODE } from '../../trelliskit/rules/result';
import { useReloadAfterChanges } from '../../trelliskit/screens/load';
import { type Service, useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import { memberOperations } from '../operations';
import { notifyHostOfChanges } from './hostNotifications';
import { idDocumentsOf, type MemberInfo, parseMember } from './member';

/** Parses the member list, including each member's ID documents. Returns `undefined` if the data isn't a list. */
const parseMembers = (raw: unknown) =>
  Array.isArray(raw)
    ? listOf(raw)
        .map(parseMember)
        .map(member => ({ ...member, authenticatedIdNos: idDocumentsOf(member) }))
    : undefined;

interface MemberListState {
  /** The account's members. `undefined` until the list has been loaded from the platform or supplied by the host. */
  memberList?: readonly MemberInfo[];
  failure?: Failure;
  loading: boolean;
}

/**
 * Holds the account's members, separately for each service. Some screens don't use this store, but load the members
 * themselves: search for `GetMemberList`.
 */
export const memberListStore = defineModel(
  { loading: false } as MemberListState,
  (set, get, { service, launch, call }) => {
    let latestRequestNumber = 0;
    /**
     * The value of `changes.count()` when the member list was last requested. If the count has risen since then, the
     * list may be out of date.
     */
    let changeCountAtLoad: number | undefined;
    /**
     * Set when a write request gets no readable response. Cleared once the reloaded member list shows the request's
     * outcome. `previousMembers` is the member list from before the request.
     */
    let unconfirmedChange: { previousMembers: readonly MemberInfo[]; onCardsChanged?(): void } | undefined;

    /**
     * True if the host supplied the member list. Such a list is not reloaded after write requests, because the services
     * that accept a list from the host don't edit members. It therefore also misses the changes that the user makes in
     * another open service.
     */
    let isFromHost = false;
    const isOutdated = () => !isFromHost && changeCountAtLoad !== changes.count();

    async function reload() {
      const requestNumber = ++latestRequestNumber;
      changeCountAtLoad = changes.count();
      set({ loading: true });
      const { app, userId } = launch;
      const result = await call(memberOperations.GetMemberList, { app, userId }, { parse: parseMembers });
      if (requestNumber !== latestRequestNumber) return;
      if (!result.ok && result.code !== NO_MEMBERS_CODE) return set({ failure: result, loading: false });
      // Use an empty list for the error code `NO_MEMBERS_CODE`. Keep the current members if a successful response has
      // no list.
      const memberList = result.ok ? (result.data ?? get().memberList) : [];
      set({ memberList: memberList ?? [], failure: undefined, loading: false });
      notifyHostOfOutcome();
    }

    function notifyHostOfOutcome() {
      if (unconfirmedChange)
        notifyHostOfChanges(
          service,
          unconfirmedChange.previousMembers,
          get().memberList ?? [],
          unconfirmedChange.onCardsChanged,
        );
      unconfirmedChange = undefined;
    }

    const updateMember = (pid: string, updates: Partial<MemberInfo>) =>
      set({
        memberList: get().memberList?.map(member => {
          if (member.pid !== pid) return member;
          // `received` may be sent to the host before the list reloads, so `received` needs the updates, too. Unchanged
          // values keep the platform's own format.
          const changedFields = Object.entries(updates).filter(
            ([field, value]) => !isSameValue(member[field as keyof MemberInfo], value),
          );
          const received = member.received && { ...member.received, ...Object.fromEntries(changedFields) };
          return { ...member, ...updates, received };
        }),
      });

    /** Starts the first load of the member list. Does nothing if the list has already been requested. */
    function load() {
      if (!latestRequestNumber) reload();
    }

    return {
      reload,
      load,
      /** Uses the member list from the launch parameters if the host supplied one; otherwise loads the list. */
      loadUnlessProvided() {
        const hostMembers = listOf(parseJson(launch.memberList));
        if (!hostMembers.length) return load();
        isFromHost = true;
        set({ memberList: hostMembers.map(parseMember) });
      },
      isOutdated,
      /**
       * Notifies the host of the outcome of a write request that got no readable response. The outcome is found by
       * comparing the earlier member list (`previousMembers`) with the reloaded list.
       */
      reconcile(previousMembers: readonly MemberInfo[] = [], onCardsChanged?: () => void) {
        unconfirmedChange = {
          previousMembers: unconfirmedChange?.previousMembers ?? previousMembers,
          onCardsChanged,
        };
        if (isOutdated()) reload();
        else if (!get().loading && !get().failure) notifyHostOfOutcome(); // the list has already been reloaded
      },
      getMembers: () => get().memberList,
      getFailure: () => get().failure,

      // The functions below update the local list without a request, so that the user sees an edit before the list
      // reloads.
      updateMember,
      incrementCardCount(pid: string) {
        const cardCount = get().memberList?.find(member => member.pid === pid)?.bindCardCount;
        updateMember(pid, { bindCardFlag: '1', bindCardCount: (numberOf(cardCount) ?? 0) + 1 });
      },
      add(member: MemberInfo) {
        const otherMembers = get().memberList?.filter(({ pid }) => pid !== member.pid);
        set({ memberList: otherMembers && [...otherMembers, member] });
      },
      remove(pid: string) {
        set({ memberList: get().memberList?.filter(member => member.pid !== pid) });
      },
    };
  },
);

/**
 * Returns the member list with its loading and failure state. Reloads the list after a write request, unless the host
 * supplied the list. The first load doesn't start here, but in the service's `prepare` function, with `load` or
 * `loadUnlessProvided`.
 */
export function useMemberList() {
  const service = useService();
  const { memberList, failure, loading } = memberListStore.use();
  useReloadAfterChanges(
    memberListStore.actionsFor(service).isOutdated,
    memberListStore.actionsFor(service).reload,
  );
  return { data: memberList, failure, loading, reload: memberListStore.actionsFor(service).reload };
}

type IdentifiableMember = Pick<MemberInfo, 'pid' | 'name'>;
/** Identifies a member in a list. A hospital's own system may send members without a `pid`. */
const keyOf = ({ pid, name }: IdentifiableMember) => pid || name;

/**
 * Tracks which member is selected, initially the first in `selectableMembers`. The selection is not stored by position,
 * because a reloaded list may be in a different order.
 */
export function useSelectedMember<M extends IdentifiableMember>(selectableMembers: readonly M[] = []) {
  const [selectedKey, setSelectedKey] = useState<string>();
  const member = selectableMembers.find(item => keyOf(item) === selectedKey) ?? selectableMembers[0];
  if (member && keyOf(member) !== selectedKey) setSelectedKey(keyOf(member));
  const selectMember = (index: number) => {
    const memberAtIndex = selectableMembers[index];
    if (memberAtIndex) setSelectedKey(keyOf(memberAtIndex));
  };
  return { member, selectMember };
}

/**
 * Wraps a request that changes a member or card. If the request gets no readable response, the member list is reloaded
 * and the host is told what changed. Returns the request's result unchanged. Example:
 * `await reconcileIfOutcomeUnknown(service, send(memberOperations.EditPatient, fields))`
 */
export async function reconcileIfOutcomeUnknown<T>(
  service: Service,
  request: Promise<Result<T>>,
  onCardsChanged?: () => void,
): Promise<Result<T>> {
  const memberListActions = memberListStore.actionsFor(service);
  const previousMembers = memberListActions.getMembers();
  const result = await request;
  if (isOutcomeUnknown(result)) memberListActions.reconcile(previousMembers, onCardsChanged);
  return result;
}
