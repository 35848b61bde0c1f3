/** Microsoft Clarity itself. It never sees what stands in input boxes; what else it masks is set in its dashboard. */
import { createSdkCaller } from '../createSdkCaller';

const callClarity = createSdkCaller(
  'Session recording',
  () => require('@microsoft/react-native-clarity') as typeof import('@microsoft/react-native-clarity'),
);

export const startClarity = (projectId: string) =>
  void callClarity(({ initialize, LogLevel }) => initialize(projectId, { logLevel: LogLevel.None }));

export const setClarityScreen = (name: string) =>
  void callClarity(({ setCurrentScreenName }) => setCurrentScreenName(name));
