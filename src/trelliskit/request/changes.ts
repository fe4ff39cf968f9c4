let sent = 0;
let underWay = 0;
const heard = new Set<() => void>();

/**
 * Tracks the changes (write requests) that services send to the platform. Screens use this object to find out whether
 * their loaded data may be out of date.
 */
export const changes = {
  count: () => sent,
  /** Whether a change is in flight. A response received meanwhile may or may not reflect that change. */
  areUnderWay: () => underWay > 0,
  /** Records a change and notifies the listeners, so that screens can reload their data. */
  note() {
    sent++;
    for (const hear of [...heard]) hear();
  },
  /** Tracks `change` as in flight, and records it when it settles, whether it succeeded or failed. */
  async during<T>(change: Promise<T>): Promise<T> {
    underWay++;
    try {
      return await change;
    } finally {
      underWay--;
      changes.note();
    }
  },
  on(hear: () => void): () => void {
    heard.add(hear);
    return () => void heard.delete(hear);
  },
};
