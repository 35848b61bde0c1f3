/** Firebase itself. Its default app is made by the phone's own code, from the files of the build's settings. */
import { createSdkCaller } from '../createSdkCaller';

const analytics = createSdkCaller(
  'Analytics',
  () => require('@react-native-firebase/analytics') as typeof import('@react-native-firebase/analytics'),
);
const timings = createSdkCaller(
  'Timings',
  () => require('@react-native-firebase/perf') as typeof import('@react-native-firebase/perf'),
);

export const startFirebase = () => void analytics(({ getAnalytics }) => getAnalytics());

export const logEvent = (name: string, data: object) =>
  void analytics((sdk) => sdk.logEvent(sdk.getAnalytics(), name, { ...data }));

export function startTrace(name: string, attributes: Readonly<Record<string, string>>) {
  const started = timings(({ getPerformance, trace }) => {
    const timing = trace(getPerformance(), name);
    for (const [attribute, value] of Object.entries(attributes)) timing.putAttribute(attribute, value);
    timing.start();
    return timing;
  });
  return () => void timings(async () => (await started)?.stop());
}
