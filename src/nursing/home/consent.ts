import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import { launchText } from '../../trelliskit/session';
import { askForConsent } from '../../trelliskit/web/consent';

const NURSING = '10185';
export const LETTER = `${NURSING}_10002`;

/** Asks for consent to home nursing each time the service opens; who doesn't give it leaves. */
export async function askForNursingConsent(): Promise<void> {
  const agreed = await askForConsent(`${launchText('serviceCode') || NURSING}_10001`);
  if (!agreed) closeOrReturnToPush();
}
