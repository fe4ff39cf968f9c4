import { Children, type ReactNode } from 'react';
import type { Load } from './load';
import { FailedView, LoadingCanBack, StaleNote } from './states';

/**
 * How many blocks of a page can be used, given what they load from the top on. One whose answer comes early waits for
 * those above it: they would push it away under a finger.
 */
export function countReadyBlocks(loads: readonly Load<unknown>[]): number {
  const waiting = loads.findIndex(({ came, failed }) => !came && !failed);
  return waiting < 0 ? loads.length : waiting;
}

interface BlocksProps {
  /** What the blocks show, from the top on. */
  loads: readonly Load<unknown>[];
  /** One for each; it draws nothing where its answer holds nothing. */
  children: ReactNode;
}

/**
 * Parts of a page that come from answers of their own, in their order. What has failed is said once, and that more is on
 * its way only while there is nothing to read: a "暂无" above it would contradict.
 */
export function Blocks({ loads, children }: BlocksProps) {
  const missing = loads.filter(load => load.failed);
  const [first] = missing;
  const loading = missing.some(load => load.loading);
  const retry = () => {
    for (const { reload } of missing) reload();
  };
  if (first?.failed && loads.every(({ came, failed }) => failed && !came))
    return loading ? <LoadingCanBack /> : <FailedView failed={first.failed} retry={retry} />;
  const ready = countReadyBlocks(loads);
  return (
    <>
      {Children.map(children, (block, at) => {
        const { came, failed } = loads[at] ?? {};
        if (at >= ready) return null;
        return (
          <>
            {failed && loads[at] === first && (
              <StaleNote failed={failed} retry={retry} loading={loading} came={came} />
            )}
            {came && block}
          </>
        );
      })}
      {!ready && <LoadingCanBack />}
    </>
  );
}
