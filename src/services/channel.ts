/**
 * Creates a value that code outside the components can change while components show it: the loader, a toast, a dialog.
 * `subscribe` returns a function that ends the subscription. Components read the value with `useChannel`.
 */
export function createChannel<Value>(initial: Value) {
  let value = initial;
  const listeners = new Set<(value: Value) => void>();
  return {
    get: () => value,
    set(next: Value) {
      value = next;
      for (const listener of [...listeners]) listener(next);
    },
    subscribe(listener: (value: Value) => void) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}
