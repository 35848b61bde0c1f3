/**
 * Stand-in for the SDK of Firebase, in builds without it. Only records analytics events and time measurements for the
 * sandbox.
 */
import { recordSdkCall } from '../recorder';

export const startFirebase = () => recordSdkCall('firebase', 'start');

export const logEvent = (name: string, data: object) => recordSdkCall('firebase', name, data);

/** Measures the time from now until the returned function is called. */
export function startTrace(name: string, attributes: Readonly<Record<string, string>>) {
  const start = performance.now();
  return () =>
    recordSdkCall('firebase', 'trace', {
      name,
      ...attributes,
      milliseconds: Math.round(performance.now() - start),
    });
}
