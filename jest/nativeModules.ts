import { NativeModules } from 'react-native';

/**
 * Replaces the native code of outside SDKs, so that their own JavaScript runs in a test as it does on a phone. Members
 * that are functions become methods, all others become constants. Returns a list to which each method call is added.
 */
export function mockNativeModules(modules: Readonly<Record<string, Readonly<Record<string, unknown>>>>) {
  const calls: unknown[][] = [];
  const recordCalls = (name: string, member: unknown) => {
    if (typeof member !== 'function') return member;
    return (...values: unknown[]) => {
      calls.push([name, ...values]);
      return member(...values);
    };
  };
  for (const [module, members] of Object.entries(modules)) {
    NativeModules[module] = Object.fromEntries(
      Object.entries(members).map(([name, member]) => [name, recordCalls(name, member)]),
    );
  }
  return calls;
}
