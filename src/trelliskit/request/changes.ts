let sent = 0;
/** How many of the changes only marked or unmarked a favourite doctor. */
let favourites = 0;
let underWay = 0;
const heard = new Set<() => void>();

/**
 * Tracks the changes (write requests) that services send to the platform. Screens use this object to find out whether
 * their loaded data may be out of date.
 */
export const changes = {
  count: (ignored?: 'favourites') => (ignored ? sent - favourites : sent),
  /** Whether a write request is in flight. Data loaded during that time may already be out of date. */
  areUnderWay: () => underWay > 0,
  /** Records a change and notifies the listeners, so that screens can reload their data. */
  note() {
    sent++;
    for (const hear of [...heard]) hear();
  },
  /** Waits for the write request `change`, counting it as in flight. Then calls `note`, even if the request failed. */
  async during<T>(change: Promise<T>, isFavourite = false): Promise<T> {
    underWay++;
    try {
      return await change;
    } finally {
      underWay--;
      if (isFavourite) favourites++;
      changes.note();
    }
  },
  on(hear: () => void): () => void {
    heard.add(hear);
    return () => void heard.delete(hear);
  },
};
