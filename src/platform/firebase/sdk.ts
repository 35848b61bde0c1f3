/**
 * Sends analytics events and time measurements to Firebase. Native code has already started Firebase, with the
 * configuration files from the settings.
 */
import { createSdkCaller } from '../createSdkCaller';

const callAnalytics = createSdkCaller(
  'Analytics',
  () => require('@react-native-firebase/analytics') as typeof import('@react-native-firebase/analytics'),
);
const callPerformance = createSdkCaller(
  'Timings',
  () => require('@react-native-firebase/perf') as typeof import('@react-native-firebase/perf'),
);

export const startFirebase = () => void callAnalytics(({ getAnalytics }) => getAnalytics());

export const logEvent = (name: string, data: object) =>
  void callAnalytics((sdk) => sdk.logEvent(sdk.getAnalytics(), name, { ...data }));

/** Measures the time from now until the returned function is called. */
export function startTrace(name: string, attributes: Readonly<Record<string, string>>) {
  const startingTrace = callPerformance(({ getPerformance, trace }) => {
    const newTrace = trace(getPerformance(), name);
    for (const [attribute, value] of Object.entries(attributes)) newTrace.putAttribute(attribute, value);
    newTrace.start();
    return newTrace;
  });
  return () => void callPerformance(async () => (await startingTrace)?.stop());
}
