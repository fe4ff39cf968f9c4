import { Children, type ReactNode } from 'react';
import type { Load } from './load';
import { FailedView, LoadingCanBack, StaleNote } from './states';

/**
 * Returns how many blocks (page sections) at the top of the page have loaded or failed. A block stays hidden until all
 * blocks above it have a result, so that it cannot jump down just as the user taps it.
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
      {/* Only the top block gets a spinner. A lower spinner could contradict a "no data" message above it. */}
      {!ready && <LoadingCanBack />}
    </>
  );
}
