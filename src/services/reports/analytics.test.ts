/*
 * The cases call the reporting functions as a screen would and compare what then reaches the
 * analytics SDK with the expected events. Most events are checked through one table, whose rows
 * hold the event's name, its parameters and the call that reports it. The other tests cover what
 * an event takes from outside its caller: the loyalty number of the session, the id of the device
 * and the banner that was tapped last. Since exact numbers of events are awaited, a test only
 * works if it starts without events from the test before.
 */
import { waitFor } from '@testing-library/react-native';
import { device } from '@/platform/device';
import { getSdkEvents, resetAppAndSandbox, setStoredValues } from '../../../jest/app';
import {
  reportAnalyticsEvent,
  reportCustomEvent,
  reportFooterTap,
  reportPincodeEvent,
  reportSearchStep,
  reportSignInEvent,
  trackScreenView,
} from './';
import {
  reportAddToCart,
  reportBannerEvent,
  reportBeginCheckout,
  reportCheckoutEvent,
  reportProductTap,
  reportSeenProducts,
  reportSeenProductsInBackground,
} from './shoppingEvents';

/**
 * No test sets this id, so it has to be the one that the test environment gives to the device.
 */
const DEVICE_ID = '0123456789abcdef01234567';

// Besides the sent events, the app keeps the device's id and the tapped banner between reports.
// The test with the rejected id depends on this reset, because an id that was already read would
// be used without asking the device again.
beforeEach(resetAppAndSandbox);
// Without this, the replaced `uniqueId` or the silenced `console.error` would stay in place for
// the tests that follow.
afterEach(() => jest.restoreAllMocks());

/** Waits until this number of events has been sent, and returns them. */
async function waitForEvents(count: number) {
  // The length must match exactly, so both too few and too many events keep the wait going until
  // it times out. The short interval keeps the many table cases quick.
  await waitFor(async () => expect(await getSdkEvents()).toHaveLength(count), { interval: 5 });
  // Only the name and the data take part in the comparisons, not other properties that the SDK
  // stores with an event.
  return (await getSdkEvents()).map(({ name, data }) => [name, data]);
}

/**
 * The parameters leave out `kvzID`, which the test adds to each row. The first row shows the rules
 * for defined events: the fixed category "PLP Filter" wins over the caller's "ignored", and the
 * listed `filterName`, which the caller left out, is sent as an empty text. A quantity of 0 stays
 * 0. Fields that the definition doesn't list are dropped, such as the value 2 for
 * `searchIconClick`.
 */
const events: [name: string, parameters: object, report: () => unknown][] = [
  [
    'productFilter',
    {
      event_category: 'PLP Filter',
      event_action: 'apply',
      event_label: 'Size',
      filterName: '',
      filterValue: '',
      id: DEVICE_ID,
    },
    () =>
      reportAnalyticsEvent(
        { eventAction: 'apply', eventLabel: 'Size', eventCategory: 'ignored' },
        'productFilter',
      ),
  ],
  [
    'basketClicked',
    { clientID: DEVICE_ID, event_category: 'View', productQuantity: 0, signinStatus: 'Guest', id: DEVICE_ID },
    () =>
      reportAnalyticsEvent(
        { eventCategory: 'View', productQuantity: 0, signinStatus: 'Guest' },
        'basketClicked',
      ),
  ],
  [
    'missingSizes',
    { event: 'scan', event_category: 'Store', event_action: '', event_label: '', id: DEVICE_ID },
    () => reportAnalyticsEvent({ eventName: 'scan', eventCategory: 'Store' }, 'selfCheckoutEvent'),
  ],
  [
    'LoginPopUp',
    { event_category: 'Membership', event_action: 'viewed', id: DEVICE_ID },
    () =>
      reportAnalyticsEvent(
        {
          eventName: 'LoginPopUp',
          eventCategory: 'Membership',
          eventAction: 'viewed',
          eventLabel: 'ignored',
        },
        'MembershipLoginPopup',
      ),
  ],
  [
    'searchQuerySuggestion',
    { event_action: 'Popular searches', event_label: 'kurta', event_value: 2, id: DEVICE_ID },
    () => reportSearchStep({ eventLabel: 'kurta', eventValue: 2 }, 'topSearchClick'),
  ],
  [
    'searchQuerySuggestion',
    { event_action: 'Search page opened', event_label: 'sis', id: DEVICE_ID },
    () => reportSearchStep({ eventLabel: 'sis', eventValue: 2 }, 'searchIconClick'),
  ],
  [
    'mobileLogin',
    { event_action: 'viewed login', event_label: 'regular', event_value: '', id: DEVICE_ID },
    () => reportSignInEvent({ eventAction: 'viewed login', eventLabel: 'regular' }),
  ],
  [
    'bottom_navigation',
    { event_category: 'Bottom Navigation', event_action: 'Cart', signinStatus: 'Guest', id: DEVICE_ID },
    () => reportFooterTap({ eventAction: 'Cart', signinStatus: 'Guest' }),
  ],
  ['screenView', { event_category: 'Listing', id: DEVICE_ID }, () => trackScreenView('Listing')],
  [
    'CartPage',
    { eventAction: 'undo', event_category: 'Cart', id: DEVICE_ID },
    () => reportCustomEvent({ eventAction: 'undo' }),
  ],
  [
    'PincodeServicability',
    {
      eventName: 'PincodeServicability',
      eventCategory: 'Pincode Servicability',
      event_category: 'Pincode Servicability',
      eventAction: 'servicable',
      eventLabel: '560001',
      id: DEVICE_ID,
    },
    () => reportPincodeEvent({ eventAction: 'servicable', eventLabel: '560001' }),
  ],
  [
    'view_promotion',
    { promotion_id: 'hero', promotion_name: 'sale', creative_slot: 'Slot2' },
    () => reportBannerEvent({ promotion_id: 'hero', promotion_name: 'sale', creative_slot: 2 }, 'promoView'),
  ],
  [
    'view_item_list',
    { currencyCode: 'INR', items: [{ item_id: 'a' }] },
    () => reportSeenProducts([{ item_id: 'a' }]),
  ],
  [
    'view_item_list',
    { currencyCode: 'INR', items: [{ item_id: 'a' }] },
    () => reportSeenProductsInBackground([{ item_id: 'a' }], ''),
  ],
  ['select_item', { items: [{ item_id: 'a' }] }, () => reportProductTap({ item_id: 'a' })],
  ['begin_checkout', { step: 1, value: 499, currency: 'INR' }, () => reportBeginCheckout({ step: 1 }, 499)],
  ['view_cart', { value: 499 }, () => reportCheckoutEvent({ event: 'view_cart', value: 499 })],
  [
    'shippingPage',
    { eventAction: 'Home Delivery', id: DEVICE_ID },
    () => reportCheckoutEvent({ event: 'shippingPage', eventAction: 'Home Delivery' }),
  ],
];

// Some rows have the same event name, so the title also contains the row's index.
test.each(events)('the event %s is sent with its parameters (%#)', async (name, parameters, report) => {
  // The result isn't awaited, because `waitForEvents` waits until the event has arrived.
  report();
  // The loyalty number is empty because no session is stored.
  expect(await waitForEvents(1)).toEqual([[name, { ...parameters, kvzID: '' }]]);
});

// The token decides whether the shopper counts as signed in. With a token but no `_kvzid`, a fixed
// text is sent instead of a number.
test.each([
  ['a guest', '', {}],
  ['a shopper without a loyalty card', 'Non-KVZ customer', { loggedIn_access_token: 'token' }],
  ['a member', '7001', { loggedIn_access_token: 'token', _kvzid: '7001' }],
])('an event from %s contains the loyalty number "%s"', async (_, kvzID, session) => {
  // The session must be stored before the report, which reads the loyalty number from it.
  setStoredValues(session);
  await trackScreenView('Cart');
  expect(await waitForEvents(1)).toEqual([['screenView', { event_category: 'Cart', id: DEVICE_ID, kvzID }]]);
});

test('if the id of the device changes, events still contain the first one', async () => {
  await trackScreenView('Cart');
  // The id is replaced only after the first event, when the app has already read the real one.
  jest.spyOn(device, 'uniqueId').mockResolvedValue('another');
  await trackScreenView('Listing');
  expect(await waitForEvents(2)).toMatchObject([
    ['screenView', { id: DEVICE_ID }],
    ['screenView', { id: DEVICE_ID }],
  ]);
});

test("an event that can't be sent is logged without its data, and throws no error", async () => {
  const logged = jest.spyOn(console, 'error').mockImplementation();
  // The message "secret" stands for data that must not appear in the log.
  jest.spyOn(device, 'uniqueId').mockRejectedValue(new Error('secret'));
  // If the report threw the error, this `await` would fail the test.
  await trackScreenView('Cart');
  // Comparing all calls also proves that the failure is logged exactly once, with the error's name
  // but not its message.
  expect(logged.mock.calls).toEqual([["Couldn't push GA Event due to:", 'Error']]);
});

describe('banners', () => {
  // This is the banner as it is sent. Callers pass the slot as a number, so 1 becomes "Slot1".
  const banner = { promotion_id: 'hero', promotion_name: 'sale', creative_slot: 'Slot1' };
  const tapBanner = () => reportBannerEvent({ ...banner, creative_slot: 1 }, 'promotionClick');
  const placeOrder = () => reportCheckoutEvent({ event: 'purchase', transaction_id: '1' });

  test('the banner that was tapped last is reported with added products and with the next order', async () => {
    await tapBanner();
    // A banner that was merely seen must not replace the tapped one.
    await reportBannerEvent({ ...banner, promotion_id: 'only seen' }, 'promoView');
    await reportAddToCart({ item_id: 'a' }, 499);
    await placeOrder();
    // The first order uses up the banner, so this second one is expected without it.
    await placeOrder();
    const order = { transaction_id: '1', kvzID: '' };
    expect(await waitForEvents(5)).toEqual([
      ['select_promotion', { ...banner, kvzID: '' }],
      ['view_promotion', expect.anything()],
      ['add_to_cart', { currency: 'INR', value: 499, items: [{ item_id: 'a' }], ...banner, kvzID: '' }],
      ['purchase', { ...order, ...banner }],
      ['purchase', order],
    ]);
  });

  test('after a search, the banner that was tapped last is no longer reported', async () => {
    await tapBanner();
    await reportSearchStep({}, 'searchIconClick');
    await placeOrder();
    expect((await waitForEvents(3)).at(-1)).toEqual(['purchase', { transaction_id: '1', kvzID: '' }]);
  });
});
