import { Children, type ReactNode } from 'react';
import type { Load } from './load';
import { ErrorBanner, ErrorView, LoadingCanBack } from './states';

const hasLoaded = ({ requestedAt }: Load<unknown>) => !!requestedAt;

/**
 * Returns the number of blocks (page sections) above the first block that is still loading. Only these blocks should
 * accept taps, because a late block can push the blocks below it down just as the user taps.
 */
export function countReadyBlocks(loads: readonly Load<unknown>[]): number {
  const firstPendingIndex = loads.findIndex(load => !hasLoaded(load) && !load.failure);
  return firstPendingIndex < 0 ? loads.length : firstPendingIndex;
}

interface BlocksProps {
  /** The loading state of each block, from top to bottom. */
  loads: readonly Load<unknown>[];
  /** One child for each entry of `loads`. If its data is empty, a child may render a "no data" text or nothing. */
  children: ReactNode;
}

/**
 * Renders a page's sections (blocks) from top to bottom. Each block has its own request. If several requests fail, only
 * the first failure is shown.
 */
export function Blocks({ loads, children }: BlocksProps) {
  const failedLoads = loads.filter(load => load.failure);
  const [firstFailedLoad] = failedLoads;
  const isRetrying = failedLoads.some(load => load.loading);
  const retry = () => {
    for (const { reload } of failedLoads) reload();
  };
  if (firstFailedLoad?.failure && loads.every(load => load.failure && !hasLoaded(load)))
    return isRetrying ? <LoadingCanBack /> : <ErrorView failure={firstFailedLoad.failure} onRetry={retry} />;
  const readyCount = countReadyBlocks(loads);
  return (
    <>
      {Children.map(children, (block, index) => {
        const load = loads[index];
        if (!load || index >= readyCount) return null;
        const { failure, requestedAt } = load;
        return (
          <>
            {failure && load === firstFailedLoad && (
              <ErrorBanner failure={failure} onRetry={retry} loading={isRetrying} requestedAt={requestedAt} />
            )}
            {hasLoaded(load) && block}
          </>
        );
      })}
      {/* Show a spinner for the top block only. Further down, it could appear under a "no data" message. */}
      {!readyCount && <LoadingCanBack />}
    </>
  );
}
