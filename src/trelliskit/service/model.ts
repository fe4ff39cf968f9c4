import { createStore, type StoreApi, useStore } from 'zustand';
import { type Service, useService } from '.';

type Actions = Record<string, (...given: never[]) => unknown>;

/**
 * Defines a store that the screens of one service share. `start` is the initial state, and `actions` creates the
 * functions that change the state.
 *
 * The result has two methods: `of(service)` returns the actions, and the hook `use()` returns the current state.
 */
export function defineModel<S extends object, A extends Actions>(
  start: S,
  actions: (set: (part: Partial<S>) => void, get: () => S, service: Service) => A,
): { of(service: Service): A; use(): S } {
  const made = new WeakMap<Service, { store: StoreApi<S>; actions: A }>();
  const at = (service: Service) => {
    const known = made.get(service);
    if (known) return known;
    const store = createStore<S>(() => start);
    const own = { store, actions: actions(part => store.setState(part), store.getState, service) };
    made.set(service, own);
    return own;
  };
  return { of: service => at(service).actions, use: () => useStore(at(useService()).store) };
}
