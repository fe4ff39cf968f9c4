import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import type { Service } from '../../trelliskit/service';
import { askForConsent } from '../../trelliskit/web/consent';

const NURSING = '10185';
export const LETTER = `${NURSING}_10002`;

/** Asks for consent to home nursing each time the service opens; who doesn't give it leaves. */
export async function askForNursingConsent({ service, launchText }: Service): Promise<void> {
  const agreed = await askForConsent(service, `${launchText('serviceCode') || NURSING}_10001`);
  if (!agreed) closeOrReturnToPush(service);
}
