import { createStore, type StoreApi, useStore } from 'zustand';
import { type Session, session, useSession } from '.';

type Actions = Record<string, (...given: never[]) => unknown>;

/**
 * State that several screens of a service share, with the functions that change it. Each running service has
 * its own, so nothing of one account or launch can show in the next.
 */
export function defineModel<S extends object, A extends Actions>(
  start: S,
  actions: (set: (part: Partial<S>) => void, get: () => S) => A,
): A & { use(): S } {
  const stores = new WeakMap<Session, { store: StoreApi<S>; actions: A }>();
  const at = (of: Session) => {
    const known = stores.get(of);
    if (known) return known;
    const store = createStore<S>(() => start);
    const made = { store, actions: actions(part => store.setState(part), store.getState) };
    stores.set(of, made);
    return made;
  };
  const names = Object.keys(
    actions(
      () => {},
      () => start,
    ),
  );
  const inFront = names.map(name => [name, (...given: never[]) => at(session).actions[name]?.(...given)]);
  const use = () => useStore(at(useSession()).store);
  return { ...(Object.fromEntries(inFront) as A), use };
}
