import { waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus, Platform } from 'react-native';
import { getSdkEvents, resetAppAndSandbox, setStoredValues } from '../../jest/app';
import { createDeepLinkHandler } from './deepLinkHandler';
import { startServices } from './startServices';

const mockSetIcon = jest.fn();
jest.mock('expo-alternate-app-icons', () => ({
  supportsAlternateIcons: true,
  getAppIconName: () => null,
  setAlternateAppIcon: async (name: string | null) => mockSetIcon(name),
}));

let stop = () => {};
beforeEach(async () => {
  await resetAppAndSandbox();
  jest.useFakeTimers();
});
afterEach(() => {
  stop();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('a new member gets the member icon at the next start', async () => {
  setStoredValues({ USER_IS_MEMBER: 'true' });
  stop = startServices(createDeepLinkHandler());
  await waitFor(() => expect(mockSetIcon).toHaveBeenCalledWith('MemberAppIcon'));
});

test.each([
  ['ios', ['registerForPush', 'registerForProvisionalPush']],
  ['android', ['requestPushPermission']],
] as const)('on %s, the app registers for push messages', async (platform, asked) => {
  jest.replaceProperty(Platform, 'OS', platform);
  stop = startServices(createDeepLinkHandler());
  await waitFor(async () => {
    const names = (await getSdkEvents()).map(({ name }) => name);
    expect(names.filter((name) => name.includes('Push'))).toEqual(asked);
  });
});

test('a push message that opens the app is reported to marketing once, even without a link', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const listening = jest.spyOn(AppState, 'addEventListener');
  listening.mockClear();
  const { handlePushTap } = createDeepLinkHandler();
  const becomes = (state: AppStateStatus) => {
    for (const [, listener] of listening.mock.calls) listener(state);
  };
  const tap = () => handlePushTap({ platform: 'ios', data: {} });
  const opened = async () => (await getSdkEvents('Screen Viewed')).map(({ data }) => data);
  const once = { screen_name: 'APP_OPEN_AFTER_PUSH' };

  tap();
  // The shopper taps another message, in the list of notifications that covers the app.
  tap();
  await waitFor(async () => expect(await opened()).toEqual([once]));

  jest.advanceTimersByTime(60000);
  becomes('inactive');
  tap();
  becomes('active');
  tap();
  // Some phones report the tap before they show the app, others after.
  becomes('background');
  tap();
  becomes('active');
  tap();
  becomes('background');
  becomes('active');
  tap();
  tap();
  await waitFor(async () => expect((await opened()).length).toBeGreaterThan(2));
  expect(await opened()).toEqual([once, once, once]);
});
