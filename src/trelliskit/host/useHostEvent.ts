import { useEffect, useEffectEvent } from 'react';
import { type Service, useService } from '../service';
import { findTopmost } from '../service/front';
import { type Events, host } from '.';

/** The active subscriptions: one entry for each `useHostEvent` call, with its event and service. */
const listeners = new Set<{ event: keyof Events; service: Service }>();

const uppermostFor = (event: keyof Events) =>
  findTopmost(service => [...listeners].some(one => one.event === event && one.service === service));

/**
 * Calls `hear` when this service receives `event`, while the component is mounted. A host event goes only to the
 * topmost listening service, except `changeUnreadMsgCount`, which goes to all listening services.
 */
export function useHostEvent<K extends keyof Events>(event: K, hear: (news: Events[K]) => void) {
  const service = useService();
  const heard = useEffectEvent(hear);
  useEffect(() => {
    const me = { event, service };
    listeners.add(me);
    // By default, an event from the host goes to the topmost service that listens for it.
    const stop = host.on(event, (news, from = uppermostFor(event)) => {
      // `changeUnreadMsgCount` is the exception: every listening service receives it.
      if (from === service || event === 'changeUnreadMsgCount') heard(news);
    });
    return () => {
      listeners.delete(me);
      stop();
    };
  }, [event, service]);
}
