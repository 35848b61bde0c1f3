import { waitFor } from '@testing-library/react-native';
import { productPageSuccess } from '@/features/product/state/productPage';
import {
  getReceivedRequests,
  getSdkEvents,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { storedTexts } from '../../../../jest/storage';
import { getPinDetailsResponse, pinDetails, pinDetailsInit, pinDetailsReset } from '../state/pinDetails';

function startPincodeChecks() {
  const { store, until } = startApp();
  const check = (pincode: string) => {
    store.dispatch(pinDetailsInit());
    store.dispatch(pinDetails({ pincode, page: 'Product', pid: '7' }));
  };
  const waitForResponse = async () => {
    await until((state) => getPinDetailsResponse(state).fetched);
    return getPinDetailsResponse(store.getState());
  };
  return { store, check, waitForResponse };
}

beforeEach(async () => {
  await resetAppAndSandbox();
  setStoredValues({ _kvnupin: '110001' });
});
afterEach(() => jest.useRealTimers());

test('a pincode that the shop delivers to becomes the pincode of the basket', async () => {
  const { store, check, waitForResponse } = startPincodeChecks();
  check('411001');
  expect(await waitForResponse()).toMatchObject({
    error: false,
    data: { pincode: '411001', deliveryEstimate: '5' },
  });
  await waitFor(() => expect(storedTexts.get('_kvnupin')).toBe('"411001"'));
  expect(store.getState().basket.pinCodeDetails).toMatchObject({ pinCode: '411001', deliveryEstimate: '5' });
  await waitFor(async () =>
    expect(await getSdkEvents('PincodeServicability')).toMatchObject([
      { data: { eventAction: 'servicable', eventLabel: '411001' } },
    ]),
  );
});

test('after a location change, only the price of the current product is requested', async () => {
  const { store, check, waitForResponse } = startPincodeChecks();
  const getPricedProducts = async () =>
    (await getReceivedRequests('pricePromotionData')).map(({ url }) => url.match(/19\d{4}/)?.[0]);
  check('411001');
  await waitForResponse();
  await waitFor(async () => expect(await getSdkEvents('PincodeServicability')).toHaveLength(1));
  store.dispatch(productPageSuccess({ code: '190021' }));
  check('560001');
  await waitFor(async () => expect(await getPricedProducts()).toContain('190021'));
  expect(await getPricedProducts()).toEqual(['190021']);
});

test.each([
  ['Product', 'the product', '7', '/cp/pincode/411001?appId=IPHONE&product=7'],
  ['Cart', 'the cart', undefined, '/cp/pincode/411001?appId=IPHONE&cartId=cart'],
  ['UberHome', 'neither product nor cart', undefined, '/pincode/411001?appId=IPHONE'],
])('on the page %s, a pincode request contains %s', async (page, _, pid, address) => {
  setStoredValues({ _kvnub: 'cart' });
  const { store, waitForResponse } = startPincodeChecks();
  store.dispatch(pinDetails({ pincode: '411001', page, pid }));
  await waitForResponse();
  const [request] = await getReceivedRequests('/pincode/');
  expect(request?.url.replace(/.*\/en/, '')).toBe(address);
});

test.each([
  [
    "the shop doesn't deliver to a pincode",
    '194101',
    {},
    "We're sorry! This pincode is either invalid or not-serviceable",
    1,
  ],
  ["a pincode doesn't exist", '999999', {}, 'Invalid pincode, please try a valid pincode', 1],
  ['the backend fails to check a pincode', '411001', { status: 500 }, 'An unexpected error occurred.', 1],
  [
    'the phone is offline',
    '411001',
    { drop: 'before' as const },
    'You are offline. Please check your internet.',
    0,
  ],
])(
  "if %s, an error is shown and the basket's pincode stays the same",
  async (_, pincode, failure, message, reports) => {
    const { store, check, waitForResponse } = startPincodeChecks();
    await simulateFault({ match: '/pincode/', ...failure });
    check(pincode);
    expect((await waitForResponse()).error).toEqual({ message });
    expect(storedTexts.get('_kvnupin')).toBe('"110001"');
    expect(store.getState().basket.pinCodeDetails.pinCode).toBe('');
    await waitFor(async () => expect(await getSdkEvents('PincodeServicability')).toHaveLength(reports));
  },
);

test.each<[string, (checks: ReturnType<typeof startPincodeChecks>) => unknown, string]>([
  ['the shopper has entered another pincode', ({ check }) => check('560001'), '560001'],
  ['the shopper has chosen another location', ({ store }) => store.dispatch(pinDetailsReset()), '110001'],
])('the response to a pincode check is ignored if %s', async (_, chooseOther, pincode) => {
  jest.useFakeTimers();
  const checks = startPincodeChecks();
  await simulateFault({ match: '/pincode/411001', delayMs: 5000 });
  checks.check('411001');
  await waitFor(async () => expect(await getReceivedRequests('/pincode/411001')).toHaveLength(1));
  chooseOther(checks);
  await jest.advanceTimersByTimeAsync(6000);
  expect(getPinDetailsResponse(checks.store.getState()).data.pincode).not.toBe('411001');
  expect(storedTexts.get('_kvnupin')).toBe(JSON.stringify(pincode));
});
