/** Firebase itself. Its default app is made by the phone's own code, from the files of the build's settings. */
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

export function startTrace(name: string, attributes: Readonly<Record<string, string>>) {
  const started = callPerformance(({ getPerformance, trace }) => {
    const timing = trace(getPerformance(), name);
    for (const [attribute, value] of Object.entries(attributes)) timing.putAttribute(attribute, value);
    timing.start();
    return timing;
  });
  return () => void callPerformance(async () => (await started)?.stop());
}
