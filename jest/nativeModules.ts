import { NativeModules } from 'react-native';

/**
 * Replaces the native code of outside SDKs, so that a test can run their JavaScript. `modules` contains the methods and
 * constants of each native module. Returns a list to which each call of a method is added.
 */
export function mockNativeModules(modules: Readonly<Record<string, Readonly<Record<string, unknown>>>>) {
  const calls: unknown[][] = [];
  const recordCalls = (name: string, member: unknown) => {
    if (typeof member !== 'function') return member;
    return (...args: unknown[]) => {
      calls.push([name, ...args]);
      return member(...args);
    };
  };
  for (const [moduleName, members] of Object.entries(modules)) {
    NativeModules[moduleName] = Object.fromEntries(
      Object.entries(members).map(([name, member]) => [name, recordCalls(name, member)]),
    );
  }
  return calls;
}
