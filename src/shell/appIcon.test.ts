import { waitFor } from '@testing-library/react-native';
import { AppState, BackHandler, Platform } from 'react-native';
import { storedTexts } from '../../jest/storage';
import { reconcileAppIcon } from './appIcon';

/** Stands in for the phone, which keeps the name of the current icon. */
const mockPhone = { icon: null as string | null };
jest.mock('expo-alternate-app-icons', () => ({
  supportsAlternateIcons: true,
  getAppIconName: () => mockPhone.icon,
  setAlternateAppIcon: async (name: string | null) => {
    mockPhone.icon = name;
  },
}));

const MEMBER = 'MemberAppIcon';
const lastSet = (name?: string) => {
  storedTexts.clear();
  if (name) storedTexts.set('alternate_icon', JSON.stringify(name));
};

test.each<
  [what: string, isMember: boolean, icon: string | null, last: string | undefined, after: string | null]
>([
  ['a new member gets the member icon', true, null, undefined, MEMBER],
  ['a shopper whose membership has ended gets the default icon', false, MEMBER, MEMBER, null],
  ['a member who has switched back to the default icon keeps it', true, null, MEMBER, null],
])('%s', async (_what, isMember, icon, last, after) => {
  mockPhone.icon = icon;
  lastSet(last);
  await reconcileAppIcon(isMember);
  expect(mockPhone.icon).toBe(after);
  expect(storedTexts.get('alternate_icon')).toBe(JSON.stringify(isMember ? MEMBER : 'Default'));
});

test('on Android, the icon only changes after the shopper has closed the app with Back', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  const changing = jest.spyOn(AppState, 'addEventListener');
  const { exitApp } = BackHandler;
  mockPhone.icon = null;
  lastSet();
  const done = reconcileAppIcon(true);
  await waitFor(() => expect(BackHandler.exitApp).not.toBe(exitApp));
  for (const [, listener] of changing.mock.calls) listener('background');
  await new Promise(setImmediate);
  expect(mockPhone.icon).toBeNull();
  BackHandler.exitApp();
  await done;
  expect(mockPhone.icon).toBe(MEMBER);
  expect(BackHandler.exitApp).toBe(exitApp);
});
