import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState, Linking, Platform } from 'react-native';
import { writeDocument } from '@/platform/documents';
import { notifications } from '@/platform/notifications';
import { navigationRef } from '@/services/navigation/navigation';
import { getSdkEvents, resetAppAndSandbox, simulateFault } from '../../../../jest/app';
import { openRoute } from '../../../../jest/route';
import { addOpenedCampaignId, readOpenedCampaignIds } from '../state/campaignIdStore';
import NotificationCentre from './NotificationCentre';
import NotificationPermission from './NotificationPermission';

beforeEach(async () => {
  await resetAppAndSandbox();
  await writeDocument('openedMessagesCampaignIds.json', '[]');
});
afterEach(() => jest.restoreAllMocks());

const message = (campaignId: string, title: string) => ({ campaignId, text: { title } });
const unread = () => screen.queryAllByLabelText('Unread').length;

test('an opened message stays read after other messages are opened', async () => {
  const odd = [null, { ...message('', 'Nameless'), receivedTime: 'soon' }];
  const messages = [message('sale', 'Sale'), message('news', 'News'), ...odd];
  await simulateFault({ match: '/inbox/', times: 9, status: 200, body: { messages } });
  await openRoute('NotificationCentre', {}, NotificationCentre);
  fireEvent.press(await screen.findByText('Sale'));
  expect(screen.queryByText('Invalid Date')).toBeNull();
  await waitFor(() => expect(unread()).toBe(2));
  expect(await getSdkEvents('trackMessageClicked')).toMatchObject([
    { data: { id: 'sale', heading: 'Sale' } },
  ]);

  // The app can't remember whether a message without an ID was opened.
  fireEvent.press(screen.getByText('Nameless'));
  await act(readOpenedCampaignIds);
  expect(unread()).toBe(2);

  screen.unmount();
  await openRoute('NotificationCentre', {}, NotificationCentre);
  await screen.findByText('Sale');
  await waitFor(() => expect(unread()).toBe(2));
});

test('a tap on a message opens the link of its campaign', async () => {
  await openRoute('NotificationCentre', {}, NotificationCentre);
  const bags = await screen.findByText('Bags for every plan');
  await act(async () => fireEvent.press(bags));
  const path = 'https://www.auralis.example/in/en/c/shoesandbags-bags';
  expect(navigationRef.getCurrentRoute()).toMatchObject({ name: 'Listing', params: { path } });
});

test('if several messages are opened at the same time, the ID of each campaign is saved once', async () => {
  await Promise.all(['sale', 'news', 'sale'].map(addOpenedCampaignId));
  expect(await readOpenedCampaignIds()).toEqual(['sale', 'news']);
});

test("the switch opens the phone's settings, and shows the new permission afterwards", async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  await openRoute('NotificationPermission', {}, NotificationPermission);
  const toggle = screen.getByRole('switch', { name: 'Allow Notifications', checked: false });
  fireEvent(toggle, 'valueChange', true);
  expect(open).toHaveBeenCalledWith('app-settings:');
  expect(toggle).not.toBeChecked();

  const asked = jest.spyOn(notifications, 'request').mockClear();
  const granted = jest.spyOn(notifications, 'isGranted').mockResolvedValue(true);
  const comeBack = () =>
    act(async () => {
      for (const [, listener] of jest.mocked(AppState.addEventListener).mock.calls) listener('active');
    });
  await comeBack();
  expect(toggle).toBeChecked();
  granted.mockResolvedValue(undefined);
  await comeBack();
  expect(toggle).toBeChecked();
  // Otherwise, the permission request would repeat forever.
  expect(asked).not.toHaveBeenCalled();
});

test('current Android phones show instructions instead of the switch', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(33);
  await openRoute('NotificationPermission', {}, NotificationPermission);
  screen.getByText(/Select "Apps & notifications"/);
  expect(screen.queryByRole('switch')).toBeNull();
});
