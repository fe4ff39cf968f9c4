import type { Failure } from '../rules/answer';
import { textOf } from '../rules/json';
import type { Service } from '.';

// The host owns sign-in and closes every service on sign-out. A service that it leaves open, or a pending photo upload,
// must not keep making requests for the signed-out account. Another account's service opening on top doesn't imply a
// sign-out: the host may close that service again.

/** The state of an account while it is signed in. */
export interface Session {
  /** True if the account signed out or the platform rejected its ticket. Further requests are blocked. */
  hasEnded?: boolean;
  /** True if the account signed out or another account was used since. A rejected ticket is then not reported. */
  isPast?: boolean;
}

/** Sessions by account ID. Signing in after a sign-out starts a new session. */
const sessions = new Map<string, Session>();

const accountOf = ({ launch }: Service) => textOf(launch.userId);

/** Returns the session for a starting service, creating it if needed, or `undefined` if the service has no account. */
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

/** Records that the platform rejected a service's ticket. Returns whether the host must be notified. */
export function markTicketRejected({ session }: Service): boolean {
  if (session) session.hasEnded = true;
  return !session?.isPast;
}

/**
 * Marks a service's session as the active one. This also clears a rejected ticket, because the user may have signed in
 * again through the host.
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

/** The failure returned for any request made after the session has ended. */
export const SIGNED_OUT: Failure = { ok: false, code: 'signed out', message: '登录已失效，请重新登录' };
