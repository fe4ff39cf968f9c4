import { createStore, type StoreApi, useStore } from 'zustand';
import { type Service, useService } from '.';

type Actions = Record<string, (...args: never[]) => unknown>;

/**
 * Defines a store that the screens of one service share. `createActions` returns the functions that change the state.
 *
 * The result has two methods: `actionsFor(service)` returns the actions, and the hook `use()` returns the current
 * state.
 */
export function defineModel<S extends object, A extends Actions>(
  initialState: S,
  createActions: (set: (changes: Partial<S>) => void, get: () => S, service: Service) => A,
): { actionsFor(service: Service): A; use(): S } {
  const instances = new WeakMap<Service, { store: StoreApi<S>; actions: A }>();
  const instanceFor = (service: Service) => {
    const existingInstance = instances.get(service);
    if (existingInstance) return existingInstance;
    const store = createStore<S>(() => initialState);
    const instance = {
      store,
      actions: createActions(changes => store.setState(changes), store.getState, service),
    };
    instances.set(service, instance);
    return instance;
  };
  return {
    actionsFor: service => instanceFor(service).actions,
    use: () => useStore(instanceFor(useService()).store),
  };
}
