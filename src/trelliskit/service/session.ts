import type { Failure } from '../rules/answer';
import { textOf } from '../rules/json';
import type { Service } from '.';

// The host handles sign-in and normally closes all services on sign-out. A service or a pending photo upload can still
// outlive the sign-out, so the account's `Session` blocks any further requests.
// The host may also open a service for a second account on top of an open service. The first account stays signed in,
// because the user may return to the first service.

/** The sign-in state of one account, shared by all services that were opened for the account. */
export interface Session {
  /**
   * Whether the session has ended, for example after a sign-out or because the platform rejected the sign-in ticket.
   * `call` sends no requests for an ended session.
   */
  hasEnded?: boolean;
  /**
   * True if the account signed out or another account became active. While this flag is set, the host is not told when
   * the platform rejects this session's sign-in ticket.
   */
  isPast?: boolean;
}

/** Sessions by account ID. Signing in after a sign-out starts a new session. */
const sessions = new Map<string, Session>();

const accountOf = ({ launch }: Service) => textOf(launch.userId);

/**
 * Returns the session of the service's account, and creates the session if needed. Returns `undefined` if the service
 * has no account.
 */
export function sessionFor(service: Service): Session | undefined {
  const account = accountOf(service);
  const session = sessions.get(account) ?? {};
  if (!account) return undefined;
  sessions.set(account, session);
  return session;
}

function end(account: string) {
  Object.assign(sessions.get(account) ?? {}, { hasEnded: true, isPast: true });
  sessions.delete(account);
}

/** Ends the session after the user has signed out or deleted the account. */
export const markSignedOut = (service: Service) => end(accountOf(service));

/** Records that the platform rejected the account's sign-in ticket. Returns whether the host must be notified. */
export function markTicketRejected({ session }: Service): boolean {
  if (session) session.hasEnded = true;
  return !session?.isPast;
}

/**
 * Makes the service's session the active one. This unblocks requests after a rejected sign-in ticket, because the user
 * may have signed in again through the host. A session that was discarded, for example by a sign-out, stays ended.
 */
export function markSessionActive(service: Service, running: readonly Service[]) {
  const { session } = service;
  if (!session || sessions.get(accountOf(service)) !== session) return;
  Object.assign(session, { hasEnded: false, isPast: false });
  for (const [account, other] of sessions) {
    if (other === session) continue;
    other.isPast = true;
    if (other.hasEnded || !running.some(one => one.session === other)) end(account);
  }
}

/** The failure that `call` returns, without sending the request, once the session has ended. */
export const SIGNED_OUT: Failure = { ok: false, code: 'signed out', message: '登录已失效，请重新登录' };
