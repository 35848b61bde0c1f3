import { waitFor } from '@testing-library/react-native';
import { Platform } from 'react-native';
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
