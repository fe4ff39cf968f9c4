import { useEffect, useRef } from 'react';
import { session, useSession, whenInFront } from '../session';
import { type Events, host } from '.';
import { hostEvents } from './events';

/** Results that name no order, picture or patient: who hears of them late can't tell what they were about. */
const momentary: readonly (keyof Events)[] = [
  'alipayResult_ios',
  'RntakePicture',
  'sendImgsToRN',
  'fristVisitBase',
  'Bluetooth',
  'BluetoothBlood',
];

/** Screens' own events stay in their service: what is chosen in another one is about another patient. */
const isOfScreens = (event: keyof Events) => !Object.hasOwn(hostEvents, event);

/**
 * Hears an event of the host, or of another screen, while the screen lives. A service that another one covers hears
 * it when it is in front again; results of a payment or a camera it never hears late, but asks the platform.
 */
export function useHostEvent<K extends keyof Events>(event: K, hear: (news: Events[K]) => void) {
  const own = useSession();
  const latest = useRef(hear);
  latest.current = hear;
  useEffect(() => {
    let gone = false;
    const stop = host.on(event, news => {
      if (own !== session && (isOfScreens(event) || momentary.includes(event))) return;
      whenInFront(own, () => {
        if (!gone) latest.current(news);
      });
    });
    return () => {
      gone = true;
      stop();
    };
  }, [event, own]);
}
