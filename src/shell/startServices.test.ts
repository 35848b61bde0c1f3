import { waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus, Platform } from 'react-native';
import { freshStart, remember, sdkEvents } from '../../jest/app';
import { createLinkIntake } from './linkIntake';
import { startServices } from './startServices';

const mockSetIcon = jest.fn();
jest.mock('expo-alternate-app-icons', () => ({
  supportsAlternateIcons: true,
  getAppIconName: () => null,
  setAlternateAppIcon: async (name: string | null) => mockSetIcon(name),
}));

let stop = () => {};
beforeEach(async () => {
  await freshStart();
  jest.useFakeTimers();
});
afterEach(() => {
  stop();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test('a new member has the member icon from the next start on', async () => {
  remember({ USER_IS_MEMBER: 'true' });
  stop = startServices(createLinkIntake());
  await waitFor(() => expect(mockSetIcon).toHaveBeenCalledWith('MemberAppIcon'));
});

test.each([
  ['ios', ['registerForPush', 'registerForProvisionalPush']],
  ['android', ['requestPushPermission']],
] as const)('a shopper on %s can get push messages', async (platform, asked) => {
  jest.replaceProperty(Platform, 'OS', platform);
  stop = startServices(createLinkIntake());
  await waitFor(async () => {
    const names = (await sdkEvents()).map(({ name }) => name);
    expect(names.filter((name) => name.includes('Push'))).toEqual(asked);
  });
});

test('marketing learns of a tapped push that has brought the app to the front, wherever it leads', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const listening = jest.spyOn(AppState, 'addEventListener');
  listening.mockClear();
  const { takePush } = createLinkIntake();
  const becomes = (state: AppStateStatus) => {
    for (const [, listener] of listening.mock.calls) listener(state);
  };
  const tap = () => takePush({ platform: 'ios', data: {} });
  const opened = async () => (await sdkEvents('Screen Viewed')).map(({ data }) => data);
  const once = { screen_name: 'APP_OPEN_AFTER_PUSH' };

  tap();
  // Another one, from the list of notifications above the app.
  tap();
  await waitFor(async () => expect(await opened()).toEqual([once]));

  jest.advanceTimersByTime(60000);
  becomes('inactive');
  tap();
  becomes('active');
  tap();
  // Some phones tell of the tap first, others of the app.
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
