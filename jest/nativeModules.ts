/** Plays the native halves of outside SDKs. Their own JavaScript then runs in a test as it does on a phone. */
import { NativeModules } from 'react-native';

/**
 * Gives the list of what the modules are told from then on. A function says what its method answers, anything else is
 * a constant of the module.
 */
export function mockNativeModules(modules: Readonly<Record<string, Readonly<Record<string, unknown>>>>) {
  const told: unknown[][] = [];
  for (const [module, members] of Object.entries(modules)) {
    NativeModules[module] = Object.fromEntries(
      Object.entries(members).map(([name, member]) => {
        if (typeof member !== 'function') return [name, member];
        const method = (...values: unknown[]) => {
          told.push([name, ...values]);
          return member(...values);
        };
        return [name, method];
      }),
    );
  }
  return told;
}
