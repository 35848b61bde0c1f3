import { render, waitFor } from '@testing-library/react-native';
import { getSdkEvents, resetAppAndSandbox } from '../../jest/app';

// Outside a phone, the real modules would wait forever for their native side.
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('expo-alternate-app-icons', () => ({ supportsAlternateIcons: false }));

beforeEach(async () => {
  jest.useFakeTimers();
  await resetAppAndSandbox();
});
afterEach(() => jest.useRealTimers());

test('session recording starts before the name of the splash screen is reported', async () => {
  // Loaded here, because the module starts the store's timers at once.
  const { App } = require('./App') as typeof import('./App');
  render(<App />);
  const getReportedEvents = async () =>
    (await getSdkEvents()).filter(({ sdk }) => sdk === 'clarity').map(({ name }) => name);
  await waitFor(async () => expect(await getReportedEvents()).toContain('screen'));
  expect((await getReportedEvents())[0]).toBe('start');
});
