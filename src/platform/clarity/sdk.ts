/**
 * Records the shopper's session with Microsoft Clarity. It never records the text in input fields. Its dashboard has
 * settings to hide more.
 */
import { createSdkCaller } from '../createSdkCaller';

const callClarity = createSdkCaller(
  'Session recording',
  () => require('@microsoft/react-native-clarity') as typeof import('@microsoft/react-native-clarity'),
);

export const startClarity = (projectId: string) =>
  void callClarity(({ initialize, LogLevel }) => initialize(projectId, { logLevel: LogLevel.None }));

export const setClarityScreen = (name: string) =>
  void callClarity(({ setCurrentScreenName }) => setCurrentScreenName(name));
