import { useEffect, useEffectEvent } from 'react';
import { type Service, useService } from '../service';
import { findTopmost } from '../service/front';
import { type Events, host } from '.';

/** Which services listen to what, once for each of their screens that does. */
const listeners = new Set<{ event: keyof Events; service: Service }>();

const uppermostFor = (event: keyof Events) =>
  findTopmost(service => [...listeners].some(one => one.event === event && one.service === service));

/**
 * Hears an event of the host, or of another screen of the service, while the screen lives. The host's events name
 * nobody: the uppermost service that waits for one has it, also while another covers that. All hear how many messages
 * are unread.
 */
export function useHostEvent<K extends keyof Events>(event: K, hear: (news: Events[K]) => void) {
  const service = useService();
  const heard = useEffectEvent(hear);
  useEffect(() => {
    const me = { event, service };
    listeners.add(me);
    const stop = host.on(event, (news, from = uppermostFor(event)) => {
      if (from === service || event === 'changeUnreadMsgCount') heard(news);
    });
    return () => {
      listeners.delete(me);
      stop();
    };
  }, [event, service]);
}
