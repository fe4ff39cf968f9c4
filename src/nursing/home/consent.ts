import { closeOrReturnToPush } from '../../trelliskit/screens/closeService';
import type { Service } from '../../trelliskit/service';
import { isStaffApp } from '../../trelliskit/service/editions';
import { askForConsent } from '../../trelliskit/web/consent';

const NURSING = '10185';
export const LETTER = `${NURSING}_10002`;

/** Asks patients for consent to home nursing each time the service opens; who doesn't give it leaves. */
export async function askForNursingConsent({ service, launchText }: Service): Promise<void> {
  if (isStaffApp(service)) return;
  const agreed = await askForConsent(service, `${launchText('serviceCode') || NURSING}_10001`);
  if (!agreed) closeOrReturnToPush(service);
}
