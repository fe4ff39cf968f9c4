import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent, useState } from 'react';
import { type Load, type Pages, useReloadOnForeground } from '../screens/load';
import { useService } from '../service';
import { useTimer } from '../service/hooks';
import type { Bill } from './bill';
import { confirmationStatusOf, reconcilePayment, usePaymentStore } from './paymentStore';

const FIRST_POLL_DELAY = 3000;
const MAX_POLL_DELAY = 60000;

/** The time at which a screen's bills were requested (`requestedAt`), and the functions that reload them. */
export type ReloadableData = Pick<Load<unknown>, 'requestedAt' | 'reload'> &
  Partial<Pick<Pages<unknown>, 'reloadSilently'>>;

type Reload = ReloadableData['reload'];

/**
 * Keeps a screen's bills up to date by reloading the screen's data. Returns a function that gives a bill's
 * `ConfirmationStatus`.
 */
export function usePaymentStatus(
  { requestedAt, reload, reloadSilently = reload }: ReloadableData,
  bills: readonly Bill[],
) {
  const service = useService();
  usePaymentStore();
  const isConfirming = bills.some(bill => confirmationStatusOf(service, bill) === 'confirming');
  usePollingWhile(isConfirming, reloadSilently);
  useBillReconciliation(bills, requestedAt);
  useReloadOnFocus(isConfirming, reloadSilently);
  useReloadOnForeground(reloadSilently); // a payment may have been confirmed in the meantime
  return (bill: Bill) => confirmationStatusOf(service, bill);
}

/**
 * Reloads at increasing intervals while a payment awaits its confirmation, because the platform confirms a payment some
 * time after the host reports it.
 */
function usePollingWhile(isConfirming: boolean, reload: Reload) {
  const navigation = useContext(NavigationContext);
  const [pollCount, setPollCount] = useState(0);
  const delay = Math.min(MAX_POLL_DELAY, FIRST_POLL_DELAY * 1.5 ** pollCount);
  const poll = async () => {
    if (navigation?.isFocused() !== false) await reload();
    setPollCount(pollCount + 1);
  };
  useTimer(poll, isConfirming ? delay : undefined, pollCount);
  useEffect(() => {
    if (isConfirming) setPollCount(0);
  }, [isConfirming]);
}

/** Removes pending payments that are out of date according to newly loaded bills. */
function useBillReconciliation(bills: readonly Bill[], requestedAt: Date | undefined) {
  const service = useService();
  const reconcile = useEffectEvent(() => {
    if (requestedAt) for (const bill of bills) reconcilePayment(service, bill, requestedAt);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once per response, as each has its own `requestedAt`
  useEffect(reconcile, [requestedAt]);
}

/** Reloads when the user returns to the screen, if a payment may have been confirmed in the meantime. */
function useReloadOnFocus(isConfirming: boolean, reload: Reload) {
  const navigation = useContext(NavigationContext);
  const onFocus = useEffectEvent(() => {
    reload();
  });
  useEffect(
    () => (isConfirming ? navigation?.addListener('focus', () => onFocus()) : undefined),
    [navigation, isConfirming],
  );
}
