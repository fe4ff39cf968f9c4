import { Children, type ReactNode } from 'react';
import type { Load } from './load';
import { ErrorBanner, ErrorView, LoadingCanBack } from './states';

/**
 * Returns the number of blocks (page sections) above the first block that is still loading. Only these blocks are
 * shown, so that a late block cannot push content down just as the user taps it.
 */
export function countReadyBlocks(loads: readonly Load<unknown>[]): number {
  const firstPending = loads.findIndex(({ loadedAt, failure }) => !loadedAt && !failure);
  return firstPending < 0 ? loads.length : firstPending;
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
  const failedLoads = loads.filter(load => load.failure);
  const [firstFailed] = failedLoads;
  const loading = failedLoads.some(load => load.loading);
  const retry = () => {
    for (const { reload } of failedLoads) reload();
  };
  if (firstFailed?.failure && loads.every(({ loadedAt, failure }) => failure && !loadedAt))
    return loading ? <LoadingCanBack /> : <ErrorView failure={firstFailed.failure} onRetry={retry} />;
  const readyCount = countReadyBlocks(loads);
  return (
    <>
      {Children.map(children, (block, index) => {
        const { loadedAt, failure } = loads[index] ?? {};
        if (index >= readyCount) return null;
        return (
          <>
            {failure && loads[index] === firstFailed && (
              <ErrorBanner failure={failure} onRetry={retry} loading={loading} loadedAt={loadedAt} />
            )}
            {loadedAt && block}
          </>
        );
      })}
      {/* Show a spinner for the top block only. Further down, it could appear under a "no data" message. */}
      {!readyCount && <LoadingCanBack />}
    </>
  );
}
