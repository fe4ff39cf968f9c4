import { Children, type ReactNode } from 'react';
import type { Load } from './load';
import { FailedView, LoadingCanBack, StaleNote } from './states';

/**
 * Returns the number of blocks (page sections) above the first block that is still loading. Only these blocks are
 * shown, so that a late block cannot push content down just as the user taps it.
 */
export function countReadyBlocks(loads: readonly Load<unknown>[]): number {
  const waiting = loads.findIndex(({ came, failed }) => !came && !failed);
  return waiting < 0 ? loads.length : waiting;
}

interface BlocksProps {
  /** The loading state of each block, from top to bottom. */
  loads: readonly Load<unknown>[];
  /** One child for each entry of `loads`. A child should render nothing if its data is empty. */
  children: ReactNode;
}

/**
 * Renders a page's sections (blocks) from top to bottom. Each block has its own request. If several requests fail, only
 * the first failure is shown.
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
      {/* Show a spinner for the top block only. Further down, it could appear under a "no data" message. */}
      {!ready && <LoadingCanBack />}
    </>
  );
}
