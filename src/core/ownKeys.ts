import type { StoreApi } from 'zustand';

/** The state itself, whose records inherit nothing from now on. */
export function ownKeys<State extends object>(state: State): State {
  for (const record of [state, ...Object.values(state)]) {
    if (record && Object.getPrototypeOf(record) === Object.prototype) Object.setPrototypeOf(record, null);
  }
  return state;
}

/**
 * For a store with records that are looked up by ids. Those come from links too, and every object has a
 * "constructor": here, only what was put in is found.
 */
export function findsOwnKeys<State extends object, Store extends StoreApi<State>>(store: Store): Store {
  const { setState } = store;
  ownKeys(store.getState());
  store.setState = (next: Partial<State> | ((held: State) => Partial<State>), replace?: boolean) =>
    setState((held) => {
      const change = typeof next === 'function' ? next(held) : next;
      return change === held ? held : ownKeys((replace ? change : { ...held, ...change }) as State);
    }, true);
  return store;
}
