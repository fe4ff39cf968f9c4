import type { Failure } from '../rules/answer';
import { textOf } from '../rules/json';
import type { Service } from '.';

// The host owns the sign-in, and closes every service when an account leaves. One that it leaves open, and photos that
// are still on their way, mustn't go on asking for who has gone. That another account's service has opened above proves
// nothing: the host may close it again.

/** Of an account, for as long as it is signed in. */
export interface Session {
  /** Nothing more is asked: the account was signed out, or the platform no longer knows its ticket. */
  hasEnded?: boolean;
  /** Another account has come since: the host has no use for news of this one. */
  isPast?: boolean;
}

/** By the accounts' ids. Who signs in again has another one. */
const sessions = new Map<string, Session>();

const accountOf = ({ launch }: Service) => textOf(launch.userId);

/** The session that a service belongs to when it starts; some do without an account. */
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

/** The user has signed out, or closed the account. */
export const markSignedOut = (service: Service) => end(accountOf(service));

/** The platform has refused a service's ticket; whether the host has to hear of it. */
export function markTicketRejected({ session }: Service): boolean {
  if (session) session.hasEnded = true;
  return !session?.isPast;
}

/** Notes that somebody uses a service. If its ticket was refused before, the host may have had him sign in again. */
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

/** What is answered to who goes on asking. */
export const SIGNED_OUT: Failure = { ok: false, code: 'signed out', message: '登录已失效，请重新登录' };
