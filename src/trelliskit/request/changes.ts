/**
 * `changeCounts` counts the changes so far, and `pendingCounts` the changes in flight. `favourites` is the number of
 * changes that only mark or unmark a favourite doctor, and `others` is the number of all other changes.
 */
const changeCounts = { favourites: 0, others: 0 };
const pendingCounts = { favourites: 0, others: 0 };
const countOf = ({ favourites, others }: typeof changeCounts, ignoredKind?: 'favourites') =>
  ignoredKind ? others : favourites + others;
const listeners = new Set<() => void>();

function recordChange(kind: keyof typeof changeCounts) {
  changeCounts[kind]++;
  for (const listener of [...listeners]) listener();
}

/**
 * Tracks the changes (write requests) that services send to the platform. Screens use this object to find out whether
 * their loaded data may be out of date.
 */
export const changes = {
  count: (ignoredKind?: 'favourites') => countOf(changeCounts, ignoredKind),
  /** Whether a write request is in flight. Data loaded during that time may already be out of date. */
  arePending: (ignoredKind?: 'favourites') => countOf(pendingCounts, ignoredKind) > 0,
  /** Records a change and notifies the listeners, so that screens can reload their data. */
  notify: () => recordChange('others'),
  /** Waits for the write request `request`, counting it as in flight. Then records it, even if the request failed. */
  async track<T>(request: Promise<T>, isFavouriteChange = false): Promise<T> {
    const kind = isFavouriteChange ? 'favourites' : 'others';
    pendingCounts[kind]++;
    try {
      return await request;
    } finally {
      pendingCounts[kind]--;
      recordChange(kind);
    }
  },
  subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
