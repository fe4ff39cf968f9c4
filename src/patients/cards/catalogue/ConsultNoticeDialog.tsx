import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { closeOrReturnToPush } from '../../../trelliskit/screens/closeService';
import { useService } from '../../../trelliskit/service';
import { askForConsent } from '../../../trelliskit/web/consent';
import { asksForConsent } from '../../rules';

/**
 * Asks the user to accept the hospital's consultation notice, in editions that require consent. The prompt appears once
 * the calling screen is focused, and again when the hospital changes.
 */
export function useConsent(hospitalNo?: string) {
  const service = useService();
  const isInFront = useIsFocused();
  const settled = useRef<string>(undefined);
  useEffect(() => {
    if (!hospitalNo || !isInFront || settled.current === hospitalNo || !asksForConsent(service)) return;
    let isCancelled = false;
    const isObsolete = () => isCancelled;
    askForConsent(service, '000001_1', { hospitalNo, isObsolete, reportsToHost: true }).then(agreed => {
      // Close the service unless the user agrees. If the notice fails to load, giving up counts as declining.
      if (agreed) settled.current = hospitalNo;
      else if (!isCancelled) closeOrReturnToPush(service);
    });
    return () => {
      isCancelled = true;
    };
  }, [service, hospitalNo, isInFront]);
}
