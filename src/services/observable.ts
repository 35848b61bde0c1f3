/**
 * Creates a value that any code can change with `set`. Components that show the value are then rendered again, for
 * example to show a toast. `subscribe` returns a function that ends the subscription.
 */
export function createObservable<Value>(initialValue: Value) {
  let value = initialValue;
  const listeners = new Set<(value: Value) => void>();
  return {
    get: () => value,
    set(newValue: Value) {
      value = newValue;
      for (const listener of [...listeners]) listener(newValue);
    },
    subscribe(listener: (value: Value) => void) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}
