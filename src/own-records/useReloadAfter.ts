import { useEffect, useRef } from 'react';
import { RecordChanges } from './uploads';

/** Loads anew after each change of a member's records; what is on the screen stays until the answer comes. */
export function useReloadAfter(pid: string, reload: () => Promise<void>) {
  const changes = RecordChanges.use().changes[pid];
  const latest = useRef({ reload, changes });
  latest.current.reload = reload;
  useEffect(() => {
    if (latest.current.changes === changes) return;
    latest.current.changes = changes;
    latest.current.reload();
  }, [changes]);
}
