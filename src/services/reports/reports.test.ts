/*
 * Calls the reporting functions as the app does and compares what reaches the SDKs and the search
 * service with the expected data. Two tables pair a report with its event, and one test body
 * serves each table. Reports finish at some later time, so tests poll through `waitForEvents`
 * until the expected number has arrived. That number is exact, which is why each test needs a
 * fresh state and why reports from an earlier test mustn't linger. The search service is checked
 * by its received requests instead of by SDK events.
 */
import { settings } from 'build:settings';
import { waitFor } from '@testing-library/react-native';
import { device } from '@/platform/device';
import { reportCustomEvent } from '@/services/reports';
import { endUnbxdVisit } from '@/services/reports/searchVisitor';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import { getReceivedRequests, getSdkEvents, resetAppAndSandbox, setStoredValues } from '../../../jest/app';
import { logBranchEvent } from './branch';
import {
  getCartEventData,
  reportFavouriteAddedToBasket,
  reportPriceDrawer,
  reportPromoCodeEvent,
  reportRemovedItem,
  reportUndo,
} from './cartEventData';
import {
  CheckoutEventType,
  getCartPageEventData,
  getPaymentEventData,
  getPaymentInfoEventData,
  getShippingEventData,
  getThankYouPageEventData,
  reportBankOfferEvent,
  reportBnplEvent,
} from './checkoutEventData';
import { logFacebookEvent } from './facebook';
import { logMoengageAppStart, logMoengageEvent, logMoengageUserData } from './marketing';
import { triggerUnbxdEvent } from './searchTracker';

// Tests count events and depend on stored values, such as the app's last version, so they can't
// share state.
beforeEach(resetAppAndSandbox);
// Undoes the spy on `console.error` and the replaced `device.version`. Without this, the version
// 1.1.0 would remain for the tests that follow.
afterEach(() => jest.restoreAllMocks());

/** Waits until this number of events has been sent, and returns them. */
async function waitForEvents(count: number) {
  // The wait ends as soon as the total equals `count`, and times out if there are fewer or already
  // more. A test that expects something not to be reported must therefore let that report finish
  // before it waits.
  await waitFor(async () => expect(await getSdkEvents()).toHaveLength(count), { interval: 5 });
  return getSdkEvents();
}

/** Some events contain the device's id. */
const deviceFields = { id: '0123456789abcdef01234567' };
/**
 * `code` and `colorVariantCode` differ on purpose of the checks: "1-S" has to arrive as `item_id`
 * and "1" as `item_variant`, so a mix-up of the two would fail.
 */
const kurta = { name: 'Kurta', code: '1-S', colorVariantCode: '1', brand: { name: 'Auralis' } };
/**
 * The brand is expected as plain text, whether the product holds it as an object with a name or,
 * as in the first case below, as a text.
 */
const kurtaFields = { item_name: 'Kurta', item_id: '1-S', item_variant: '1', item_brand: 'Auralis' };

describe('events for analytics', () => {
  // Each row has the text for the test's title, the report, and the event's expected name and
  // parameters. The report is a function so that it runs inside its test, after the reset, and not
  // while the table is built. `kvzID` isn't listed, because the test body adds it to each row. In
  // the combo row, one entry of the basket holds two products and must give two items; the first
  // has no price and the second costs 5, hence the list of two prices there.
  const events: [subject: string, report: () => unknown, name: string, parameters: object][] = [
    [
      'the opened basket',
      () =>
        reportCheckoutEvent(
          getCartPageEventData({
            data: {
              cartItems: [{ ...kurta, brand: 'Auralis', price: 499, allCategories: [{ value: 'women' }] }],
              totalPrice: 499,
            },
          }),
        ),
      'view_cart',
      {
        currency: 'INR',
        value: 499,
        items: [
          {
            ...kurtaFields,
            item_category: '',
            item_category1: 'women',
            item_category2: '',
            item_category3: '',
            price: 499,
          },
        ],
      },
    ],
    [
      'each product of a combo',
      () =>
        reportCheckoutEvent(
          getPaymentInfoEventData({
            data: {
              cartItems: [{ entries: [{ product: kurta }, { product: { ...kurta, price: { value: 5 } } }] }],
              paymentMethod: 'COD',
              totalPrice: 998,
            },
          }),
        ),
      'add_payment_info',
      {
        currency: 'INR',
        value: 998,
        payment_type: 'COD',
        items: ['', 5].map((price) => ({
          ...kurtaFields,
          item_category: '',
          item_list_name: 'PaymentCheckoutPage',
          item_list_id: 'L001',
          price,
        })),
      },
    ],
    [
      'an order',
      () =>
        reportCheckoutEvent(
          getThankYouPageEventData({
            code: '42',
            totalPrice: { value: 900 },
            entries: [
              {
                product: {
                  ...kurta,
                  categories: [{ name: 'Tops' }, { name: 'Kurtas' }],
                  allCategories: [{ value: 'women' }],
                },
                basePrice: { value: 500 },
                totalPrice: { value: 900 },
                quantity: 2,
                appliedVoucherData: [{ isVoucherApplicable: true, voucherCode: 'SAVE' }],
              },
            ],
          }),
        ),
      'purchase',
      {
        transaction_id: '42',
        value: 900,
        tax: 0,
        shipping: 0,
        currency: 'INR',
        coupon: '',
        items: [
          {
            ...kurtaFields,
            affiliation: '',
            coupon: 'SAVE',
            discount: 400,
            index: 0,
            item_category: 'women',
            item_category2: 'Kurtas',
            item_list_id: 'checkout_page',
            item_list_name: 'Checkout Page',
            price: 500,
            quantity: 2,
          },
        ],
      },
    ],
    [
      'a new address',
      () => reportCheckoutEvent(getShippingEventData({ eventType: CheckoutEventType.ADD_NEW_ADDRESS })),
      'shippingPage',
      {
        eventCategory: 'Shipping Page',
        eventAction: 'Home Delivery',
        eventLabel: 'Added Adress',
        ...deviceFields,
      },
    ],
    [
      'the check of a UPI id',
      () =>
        reportCheckoutEvent(
          getPaymentEventData({
            eventType: CheckoutEventType.VERIFY_VPA_PROPS,
            data: { eventAction: 'VPA success', eventLabel: 'success' },
          }),
        ),
      'paymentPage',
      {
        eventCategory: 'Validate UPI',
        eventName: 'validateVPA',
        eventAction: 'VPA success',
        eventLabel: 'success',
        ...deviceFields,
      },
    ],
    [
      'a payment with a bank offer',
      () => reportBankOfferEvent({ eventType: CheckoutEventType.PAYNOW_WITH_BANK_OFFER }),
      'bankInstantDiscount',
      {
        eventCategory: 'Payment Page',
        eventAction: 'Paynow clicked',
        eventLabel: 'with offer',
        ...deviceFields,
      },
    ],
    [
      'the choice to pay later',
      () => reportBnplEvent({ data: { event: 'bnpl_LAZY_selected', eventAction: 'LAZY selected' } }),
      'bnpl_LAZY_selected',
      { eventCategory: 'BNPL', eventAction: 'LAZY selected', ...deviceFields },
    ],
    [
      'a changed quantity',
      () =>
        reportCustomEvent(
          getCartEventData({ eventType: 'CHANGE_QTY_EVENT', data: { eventLabel: 'combo', eventValue: 3 } }),
        ),
      'CartPage',
      {
        eventCategory: 'Cart',
        event_category: 'Cart',
        eventAction: 'change quantity',
        eventLabel: 'combo',
        eventValue: 3,
        ...deviceFields,
      },
    ],
    [
      'a tap on the promo codes',
      () => reportPromoCodeEvent({ eventType: 'PROMO_SECTION_CLICK' }),
      'CartPage',
      {
        eventCategory: 'Cart',
        event_category: 'Cart',
        eventAction: 'promoclick',
        eventLabel: 'click',
        ...deviceFields,
      },
    ],
    [
      'an undone removal',
      () => reportUndo('UNDO_REMOVED_ITEM'),
      'CartPage',
      {
        eventCategory: 'Cart',
        event_category: 'Cart',
        eventAction: 'undo',
        eventLabel: 'remove',
        ...deviceFields,
      },
    ],
    [
      'a removed product',
      () =>
        reportRemovedItem({
          data: {
            name: 'Kurta',
            colorVariantCode: '1',
            offerPrice: 499,
            url: '/in/en/women/tops/shirts/p/1',
          },
        }),
      'remove_from_cart',
      {
        currency: 'INR',
        value: 499,
        event_category: 'Remove From Cart',
        event_action: 'Item Removed',
        items: [
          {
            item_id: '1',
            item_name: 'Kurta',
            price: 499,
            item_brand: '',
            item_category: 'women/tops/shirts',
            item_variant: '',
            quantity: 0,
          },
        ],
      },
    ],
  ];

  // The first column is used just for the title, so the body ignores it.
  test.each(events)('analytics gets the data of %s', async (_, report, name, parameters) => {
    // Not awaited, as callers in the app needn't wait either. The next line does the waiting.
    report();
    // `toEqual` compares the whole event, so an additional parameter with a value fails the test.
    // `reportEvent` adds `kvzID` to whatever parameters it gets, which is why it is expected in
    // each row.
    expect(await waitForEvents(1)).toEqual([{ sdk: 'firebase', name, data: { ...parameters, kvzID: '' } }]);
  });

  test('analytics gets the data of a favourite that is added to the basket', async () => {
    // The second argument is the chosen size: its code "1-S" is expected as the item's id instead
    // of the product's "1". The categories must come from the address, where
    // `/in/en/women/tops/p/1` gives "women" and "tops".
    reportFavouriteAddedToBasket(
      { code: '1', name: 'Kurta', url: '/in/en/women/tops/p/1', price: { value: 499 } },
      { code: '1-S' },
    );
    // `toMatchObject` checks just the fields listed here, so the event may contain more.
    expect(await waitForEvents(1)).toMatchObject([
      {
        name: 'add_to_cart',
        data: {
          value: 499,
          items: [
            {
              item_id: '1-S',
              quantity: 1,
              dimension13: 'women',
              dimension14: 'tops',
              dimension16: 'Not applicable',
              dimension17: 'Out of stock',
            },
          ],
        },
      },
    ]);
  });

  // The casts to `never` get past the type check, since the types forbid such data but the
  // functions must survive it. Each row builds its event in a function, so that errors occur
  // inside the test, where the spy catches the log.
  test.each([
    ['a basket without products', () => getCartPageEventData({ data: {} as never }), 'view_cart'],
    ['a missing order', () => getThankYouPageEventData(undefined as never), 'purchase'],
  ])('if the data comes from %s, analytics gets the event without data', async (_, createEvent, name) => {
    // Keeps the expected error out of the test's output and lets the test count it.
    const logged = jest.spyOn(console, 'error').mockImplementation();
    void reportCheckoutEvent(createEvent());
    // The event still goes out under its usual name, and the exact comparison shows that no
    // half-built data goes with it.
    expect(await waitForEvents(1)).toEqual([{ sdk: 'firebase', name, data: { kvzID: '' } }]);
    // The problem must leave a trace in the log, once for each event.
    expect(logged).toHaveBeenCalledTimes(1);
  });

  test('closing the price details is reported to analytics, but opening another drawer is not', async () => {
    // Awaited, unlike most reports here: if this call did send an event, it should be there before
    // the events are counted, and the count of 1 would fail.
    await reportPriceDrawer(true, 'SHOW_PROMOCODE_DRAWER');
    // `false` stands for the closed drawer and is expected as the label "collapse".
    await reportPriceDrawer(false, 'SHOW_PRICE_BREAKUP_DRAWER');
    expect(await waitForEvents(1)).toMatchObject([
      { data: { eventAction: 'subtotal', eventLabel: 'collapse' } },
    ]);
  });
});

/**
 * Has the fields that the social network and the deep-link service need, so both can use it. The
 * first takes "1" as the id, the second "1-S". The price is a text to show the conversion:
 * "499.50" must arrive as the number 499.5.
 */
const product = {
  colorVariantCode: '1',
  productCode: '1-S',
  name: 'Kurta',
  currencyType: 'INR',
  currentPrice: '499.50',
  quantity: 1,
};
/**
 * Quantity and price of the line are texts, as in the result of `toFacebookOrder`, while the total
 * is a number.
 */
const cart = { productsList: [{ id: '1', quantity: '1', item_price: '499' }], numItems: 1, totalPrice: 499 };

const otherEvents: [sdk: string, name: string, data: object, report: () => unknown][] = [
  [
    'facebook',
    'fb_mobile_add_to_cart',
    {
      value: 499.5,
      parameters: {
        content: '[{"id":"1","quantity":1,"item_price":"499.50"}]',
        contentType: 'product',
        currency: 'INR',
      },
    },
    () => logFacebookEvent('AddedToCart', product),
  ],
  [
    'facebook',
    'purchase',
    {
      amount: 499,
      currency: 'INR',
      parameters: {
        _num_items: 1,
        _content_type: 'product',
        _currency: 'INR',
        _content: '[{"id":"1","quantity":"1","item_price":"499"}]',
      },
    },
    () => logFacebookEvent('Purchased', cart),
  ],
  [
    'branch',
    'ADD_TO_CART',
    {
      items: [
        {
          canonicalIdentifier: '1-S',
          title: 'Kurta',
          contentImageUrl: '',
          contentMetadata: { price: 499.5, currency: 'INR', quantity: 1, sku: '1-S' },
        },
      ],
      revenue: 499.5,
      currency: 'INR',
    },
    () => logBranchEvent('AddedToCart', product),
  ],
  [
    'branch',
    'PURCHASE',
    { items: [], revenue: 499, currency: 'INR', transactionId: '42' },
    () =>
      logBranchEvent('Purchased', { orderId: '42', productsList: [], currencyType: 'INR', totalPrice: 499 }),
  ],
  [
    'moengage',
    'EVENT_ADD_TO_CART',
    { mo_prod_id: '1', mo_quantity: 0, image: '', color: 'red' },
    () =>
      logMoengageEvent('EVENT_ADD_TO_CART', {
        mo_prod_id: '1',
        mo_quantity: 0,
        image: '',
        Size: '',
        color: 'red',
      }),
  ],
  [
    'moengage',
    'EVENT_PURCHASE',
    { mo_revenue: 499, 'Product Name': ['Kurta'], 'Brellin ID': '' },
    () => logMoengageEvent('EVENT_PURCHASE', { mo_amount: 499, mo_productNameList: ['Kurta'] }),
  ],
];

// Comparing a list with exactly one event also proves that no other SDK had received the report by
// then.
test.each(otherEvents)('the SDK "%s" gets the event %s with its data', async (sdk, name, data, report) => {
  report();
  expect(await waitForEvents(1)).toEqual([{ sdk, name, data }]);
});

test('a shop only reports to services whose key it has, and only Nesterra reports favourites', async () => {
  // Loads the reporting modules anew as if the app were built for another shop, then sends the
  // same four reports: one to the social network, two to the deep-link service and one screen
  // name.
  const reportFromShop = async (concept: string, build: string) => {
    // Without this, `require` would return the modules already loaded for the previous shop, and
    // the new mocks would have no effect on them.
    jest.resetModules();
    // `doMock` is used because Jest moves `jest.mock` calls to the top of their scope, whereas
    // this one has to run in place, after the reset and with the argument's value.
    jest.doMock('build:concept', () => ({ BUILD_CONCEPT: concept }));
    // Replaces just the build's information; the other settings stay as they are.
    jest.doMock('build:settings', () => ({ settings: { ...settings, buildInfo: { build, debug: false } } }));
    // These modules must be required after the mocks. The functions imported at the top of the
    // file belong to the normal test build and wouldn't notice the change.
    const facebook: typeof import('./facebook') = require('./facebook');
    const branch: typeof import('./branch') = require('./branch');
    const clarity: typeof import('./clarity') = require('./clarity');
    await facebook.logFacebookEvent('AddedToWishlist', product);
    await branch.logBranchEvent('AddedToCart', product);
    await branch.logBranchEvent('AddedToWishlist', product);
    clarity.sendClarityScreenName('Cart');
  };
  // The shops run one after another, so that the order of the events below is predictable.
  await reportFromShop('pemmi', 'uat2');
  await reportFromShop('auralis', 'prod');
  await reportFromShop('nesterra', 'uat2');
  // Three shops with four reports each make twelve calls, of which six arrive. `ADD_TO_WISHLIST`
  // appears once although each shop tried to send it.
  expect((await waitForEvents(6)).map(({ name }) => name)).toEqual([
    'fb_mobile_add_to_wishlist',
    'ADD_TO_CART',
    'screen',
    'fb_mobile_add_to_wishlist',
    'ADD_TO_CART',
    'ADD_TO_WISHLIST',
  ]);
});

describe('marketing service', () => {
  // The first call finds no stored version and reports "Install". The second finds the same
  // version and reports nothing. The third finds a new version and a signed-in shopper, so it
  // reports two events, which makes three in total.
  test('marketing gets one report of the installation, each update and the signed-in shopper', async () => {
    await logMoengageAppStart('');
    await logMoengageAppStart('');
    // Imitates an update of the app between two starts.
    jest.replaceProperty(device, 'version', '1.1.0');
    // The stored token makes the shopper count as signed in. Before this, the calls don't identify
    // anybody.
    setStoredValues({ loggedIn_access_token: 'token' });
    await logMoengageAppStart('+919800000001');
    expect((await waitForEvents(3)).map(({ data }) => data)).toEqual([
      { status: 'Install' },
      { status: 'Update' },
      { uid: '+919800000001', u_mb: '+919800000001' },
    ]);
  });

  // Besides a generated and a real address, the rows cover values that aren't texts: a missing
  // address and a number.
  test.each([
    [`1@${settings.generatedMailDomain}`, ''],
    [undefined, ''],
    [7, ''],
    ['asha@mail.test', 'asha@mail.test'],
  ])(
    `marketing only gets an e-mail address of the shopper's own: %s is reported as "%s"`,
    async (email, reportedEmail) => {
      // The cast lets the rows pass values that the type forbids.
      logMoengageUserData({ email: email as string, loyalty: { memberLinkingStatus: 'JUST_LINKED' } });
      // `logMoengageUserData` sets eleven attributes, one event for each. Missing details are sent
      // as empty texts instead of being skipped, so the number doesn't depend on the shopper's
      // data.
      const attributes = (await waitForEvents(11)).map(({ data }) => [data.name, data.value]);
      // "JUST_LINKED" counts as linked, and a summary without points must give 0.
      expect(Object.fromEntries(attributes)).toMatchObject({
        USER_ATTRIBUTE_USER_EMAIL: reportedEmail,
        'KVZ Points': 0,
        'KVZ ID': '',
        'KVZ Linked Account': true,
      });
    },
  );
});

test("the search service gets the shopper's id, and whether the visit is new", async () => {
  // No customer is given, so the shopper's id is expected to come from the device: it has the
  // first 20 characters of the id in `deviceFields`. The "&" in the query would split the
  // request's parameters if it weren't encoded.
  await triggerUnbxdEvent({ action: 'search', data: { query: 'red & blue', url: 'https://a.test' } });
  await triggerUnbxdEvent({ action: 'visitor', customerPK: '77' });
  // Ends the visit, so the same customer must be reported as "first_time" once more.
  await endUnbxdVisit();
  await triggerUnbxdEvent({ action: 'visitor', customerPK: '77' });
  // The event's details travel as JSON in the `data` parameter of the address. They are unpacked
  // beside `uid` and `action` so that one comparison covers them.
  const sent = (await getReceivedRequests('/v2/1p.jpg?')).map(({ url }) => {
    const { uid, action, data = '' } = Object.fromEntries(new URL(url).searchParams);
    return { uid, action, ...JSON.parse(data) };
  });
  // The second event must carry the `visitId` of the first: giving the customer's id changes
  // `uid`, but doesn't start another visit.
  expect(sent).toMatchObject([
    { uid: 'uid-0123456789abcdef0123', query: 'red & blue', url: '', visit_type: 'first_time' },
    { uid: 'uid-77', action: 'visitor', visit_type: 'repeat', visitId: sent[0].visitId },
    { uid: 'uid-77', visit_type: 'first_time' },
  ]);
});
