let sent = 0;
let underWay = 0;
const heard = new Set<() => void>();

/** The changes that any service sends to the platform: what was loaded before the last one's end may be out of date. */
export const changes = {
  count: () => sent,
  /** What the platform tells meanwhile may be from before the change or from after it. */
  areUnderWay: () => underWay > 0,
  /** Has what the screens show load anew, each screen once it is in front. */
  note() {
    sent++;
    for (const hear of [...heard]) hear();
  },
  /** Notes a change at its end, whatever comes of it. */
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
