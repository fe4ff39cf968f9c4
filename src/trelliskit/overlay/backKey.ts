import { useEffect, useLayoutEffect, useRef } from 'react';
import { BackHandler } from 'react-native';
import { coversAnother, type Session, session, useSession } from '../session';

/** Takes the Android back key while it is on screen; `pressed` can hand it on by answering false. */
export function useBackKey(pressed?: () => unknown) {
  const own = useSession();
  const latest = useRef(pressed);
  latest.current = pressed;
  const taken = !!pressed;
  // The key goes to who asked for it last, so a redraw mustn't ask again: a dialog may have come above.
  useEffect(() => {
    if (!taken) return;
    const take = () => own === session && latest.current?.() !== false;
    const subscription = BackHandler.addEventListener('hardwareBackPress', take);
    return () => subscription.remove();
  }, [taken, own]);
}

/** Keeps a back key that nobody in this root took from the service that it covers. */
export function useLastBackKey(own: Session) {
  // Asked for before the screens do, so that it hears the key after them.
  useLayoutEffect(() => {
    const take = () => {
      if (own !== session || !coversAnother()) return false;
      BackHandler.exitApp(); // on to the host
      return true;
    };
    const subscription = BackHandler.addEventListener('hardwareBackPress', take);
    return () => subscription.remove();
  }, [own]);
}
