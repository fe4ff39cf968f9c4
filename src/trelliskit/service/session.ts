import { textOf } from '../rules/json';
import type { Failure } from '../rules/result';
import type { Service } from '.';

// A session blocks an account's requests after the account signs out. This is needed because a service or a photo
// upload may still be running after the sign-out.

/** The sign-in state of one account, shared by all services that were opened for the account. */
export interface Session {
  /**
   * Whether the session has ended, for example after a sign-out or because the platform rejected the sign-in ticket.
   * `call` sends no requests for an ended session.
   */
  hasEnded?: boolean;
  /**
   * True after the account signs out or a different account becomes active. While this is true, the host isn't told
   * when the platform rejects the session's sign-in ticket.
   */
  isAccountInactive?: boolean;
}

/** Sessions by account ID. Signing in after a sign-out starts a new session. */
const sessions = new Map<string, Session>();

const accountIdOf = ({ launch }: Service) => textOf(launch.userId);

/**
 * Returns the session of the service's account, and creates the session if needed. Returns `undefined` if the service
 * has no account.
 */
export function sessionFor(service: Service): Session | undefined {
  const accountId = accountIdOf(service);
  const session = sessions.get(accountId) ?? {};
  if (!accountId) return undefined;
  sessions.set(accountId, session);
  return session;
}

function endSession(accountId: string) {
  Object.assign(sessions.get(accountId) ?? {}, { hasEnded: true, isAccountInactive: true });
  sessions.delete(accountId);
}

/** Ends the session after the user has signed out or deleted the account. */
export const markSignedOut = (service: Service) => endSession(accountIdOf(service));

/**
 * Ends the session because the platform rejected the account's sign-in ticket. Returns whether the host must be
 * notified of the rejection.
 */
export function markTicketRejected({ session }: Service): boolean {
  if (session) session.hasEnded = true;
  return !session?.isAccountInactive;
}

/**
 * Makes the service's account the active account. The sessions of all other accounts get `isAccountInactive`, and are
 * removed if no longer needed. Does nothing if the service's own session has been removed, for example by a sign-out.
 */
export function markSessionActive(service: Service, runningServices: readonly Service[]) {
  const { session } = service;
  if (!session || sessions.get(accountIdOf(service)) !== session) return;
  // Allow requests even if the ticket was rejected earlier, because the user may have signed in again through the host.
  Object.assign(session, { hasEnded: false, isAccountInactive: false });
  for (const [accountId, otherSession] of sessions) {
    if (otherSession === session) continue;
    otherSession.isAccountInactive = true;
    // Remove the session if it has ended or no running service uses it. Otherwise keep it, because the user may return
    // to its service.
    if (
      otherSession.hasEnded ||
      !runningServices.some(runningService => runningService.session === otherSession)
    )
      endSession(accountId);
  }
}

/** The failure that `call` returns, without sending the request, once the session has ended. */
export const SIGNED_OUT_FAILURE: Failure = {
  ok: false,
  code: 'signed out',
  message: '登录已失效，请重新登录',
};
