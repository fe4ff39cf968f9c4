/**
 * The changes so far, and the changes in flight. `favourites` counts those that only mark or unmark a favourite doctor,
 * and `others` the rest.
 */
const sent = { favourites: 0, others: 0 };
const underWay = { favourites: 0, others: 0 };
const sumOf = ({ favourites, others }: typeof sent, ignored?: 'favourites') =>
  ignored ? others : favourites + others;
const heard = new Set<() => void>();

function record(kind: keyof typeof sent) {
  sent[kind]++;
  for (const hear of [...heard]) hear();
}

/**
 * Tracks the changes (write requests) that services send to the platform. Screens use this object to find out whether
 * their loaded data may be out of date.
 */
export const changes = {
  count: (ignored?: 'favourites') => sumOf(sent, ignored),
  /** Whether a write request is in flight. Data loaded during that time may already be out of date. */
  areUnderWay: (ignored?: 'favourites') => sumOf(underWay, ignored) > 0,
  /** Records a change and notifies the listeners, so that screens can reload their data. */
  note: () => record('others'),
  /** Waits for the write request `change`, counting it as in flight. Then records it, even if the request failed. */
  async during<T>(change: Promise<T>, isFavourite = false): Promise<T> {
    const kind = isFavourite ? 'favourites' : 'others';
    underWay[kind]++;
    try {
      return await change;
    } finally {
      underWay[kind]--;
      record(kind);
    }
  },
  on(hear: () => void): () => void {
    heard.add(hear);
    return () => void heard.delete(hear);
  },
};
