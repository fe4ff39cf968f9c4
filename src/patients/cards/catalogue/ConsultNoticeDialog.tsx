import { useEffect } from 'react';
import { closeOrReturnToPush } from '../../../trelliskit/screens/closeService';
import { askForConsent, reportConsent } from '../../../trelliskit/web/consent';
import { asksForConsent } from '../../rules';

/**
 * Shows the hospital's notice on consultations, where the edition has one, and again for another hospital. Who doesn't
 * agree to it leaves the service.
 */
export function useConsent(hospitalNo?: string) {
  useEffect(() => {
    if (!hospitalNo || !asksForConsent()) return;
    let gone = false;
    askFor(() => gone);
    return () => {
      gone = true;
    };
  }, [hospitalNo]);
}

async function askFor(isGone: () => boolean): Promise<void> {
  const agreed = await askForConsent('000001_1', { isGone });
  if (agreed === undefined && isGone()) return;
  if (agreed !== undefined) reportConsent(agreed);
  if (!agreed) closeOrReturnToPush();
}
