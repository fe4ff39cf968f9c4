import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { closeOrReturnToPush } from '../../../trelliskit/screens/closeService';
import { useService } from '../../../trelliskit/service';
import { askForConsent } from '../../../trelliskit/web/consent';
import { requiresCardBindingNotice } from '../../rules';

/**
 * Asks the user to accept the card binding notice of the hospital in the launch parameters, in editions that require
 * consent. The prompt appears once the calling screen is focused, and again when the user changes the hospital on the
 * screen (`hospitalNo`).
 */
export function useCardBindingNotice(hospitalNo?: string) {
  const service = useService();
  const isFocused = useIsFocused();
  const acceptedHospitalNo = useRef<string>(undefined);
  useEffect(() => {
    if (!requiresCardBindingNotice(service)) return;
    if (!hospitalNo || !isFocused || acceptedHospitalNo.current === hospitalNo) return;
    let isCancelled = false;
    const isNoticeCancelled = () => isCancelled;
    askForConsent(service, '000001_1', {
      isCancelled: isNoticeCancelled,
      reportsToHost: true,
    }).then(agreed => {
      // Close the service unless the user agrees. If the notice fails to load, giving up counts as declining.
      if (agreed) acceptedHospitalNo.current = hospitalNo;
      else if (!isCancelled) closeOrReturnToPush(service);
    });
    return () => {
      isCancelled = true;
    };
  }, [service, hospitalNo, isFocused]);
}
