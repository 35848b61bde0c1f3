/** Tests that the basket page shows the backend's current cart, even after network errors. */
import { waitFor } from '@testing-library/react-native';
import { getCheckoutStep, updateCheckoutStep } from '@/features/checkout/state/steps';
import { getBankOffers } from '@/features/payment/state/bankOffers';
import {
  getReceivedRequests,
  resetAppAndSandbox,
  setStoredValues,
  simulateFault,
  startApp,
} from '../../../../jest/app';
import { inStockCodes, signInWithBasket } from '../../../../jest/basket';
import { holdResponse } from '../../../../jest/holdResponse';
import { storedTexts } from '../../../../jest/storage';
import { issueTokens } from '../../../../sandbox/tokens';
import { BASKET_GET_CART_INFO_SAGA } from '../state/actionTypes';
import { getCartEntries } from '../state/cart';
import { loadBasketPage, reloadBasketPage } from '../state/requests';

const [CODE = ''] = inStockCodes;
const CART_URL = '/cart-1?';

beforeEach(async () => {
  await resetAppAndSandbox();
  const { owner } = signInWithBasket([[CODE, 2]]);
  setStoredValues({ _kvnupin: '560001', loggedIn_refresh_token: issueTokens(owner).refresh_token });
});

async function startToOpen() {
  const { store, until, restored } = startApp();
  await restored;
  store.dispatch(loadBasketPage({ showHideShimmer: true }));
  return { store, until };
}

async function open() {
  const { store, until } = await startToOpen();
  await until(({ basket }) => !basket.showShimmer);
  return store.getState();
}

test.each([
  ['the cart request fails three times', { match: CART_URL, times: 3, status: 500 }],
  ['the cart request is lost', { match: CART_URL, drop: 'before' }],
  ['the delivery details fail to load', { match: 'cp/pincode', times: 99, status: 401 }],
  ['the phone has no cart id', undefined],
  [
    'the backend rejects the cart that the phone knows',
    { match: CART_URL, status: 400, body: { errors: [{ type: 'ForbiddenError' }] } },
  ],
] as const)('the basket is shown even if %s', async (_, problem) => {
  if (problem) await simulateFault(problem);
  else storedTexts.delete('_kvnub');
  expect(getCartEntries(await open())).toMatchObject([{ code: CODE, quantity: 2 }]);
});

test('the basket is shown even if the delivery details never get a response', async () => {
  holdResponse('cp/pincode');
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  try {
    const { store } = await startToOpen();
    await waitFor(async () => expect(await getReceivedRequests('cp/pincode')).toHaveLength(1));
    await jest.advanceTimersByTimeAsync(10000);
    await waitFor(() =>
      expect(getCartEntries(store.getState())).toMatchObject([{ code: CODE, quantity: 2 }]),
    );
  } finally {
    await jest.advanceTimersByTimeAsync(30000);
    jest.useRealTimers();
  }
});

test('the bank offers and the basket load at the same time', async () => {
  const [sendOffers, sendBasket] = [holdResponse('offers/bank'), holdResponse(CART_URL)];
  const { store, until } = await startToOpen();
  await waitFor(async () => expect(await getReceivedRequests('offers/bank')).toHaveLength(1));
  await waitFor(async () => expect(await getReceivedRequests(CART_URL)).toHaveLength(1));
  await sendBasket();
  await until(({ basket }) => !basket.showShimmer);
  expect(getBankOffers(store.getState())).toEqual([]);
  await sendOffers();
  await until((state) => getBankOffers(state).length);
});

test('the checkout keeps its step if the shopper returns to it before the basket has loaded', async () => {
  const sendBasket = holdResponse(CART_URL);
  const { store, until } = await startToOpen();
  store.dispatch(updateCheckoutStep(2));
  await sendBasket();
  await until((state) => getCartEntries(state).length);
  expect(getCheckoutStep(store.getState())).toBe(2);
});

test("a cart request that the backend rejects isn't repeated", async () => {
  await simulateFault({ match: CART_URL, times: 9, status: 400 });
  expect((await open()).basket.hasLoadFailed).toBe(true);
  expect(await getReceivedRequests(CART_URL)).toHaveLength(1);
});

test("other pages can load the basket, or request only the cart's ids", async () => {
  const { store, until } = startApp();
  store.dispatch(reloadBasketPage({}));
  await until((state) => getCartEntries(state).length);
  const countRequests = async () => (await getReceivedRequests('/users/current/carts?')).length;
  const before = await countRequests();
  store.dispatch({ type: BASKET_GET_CART_INFO_SAGA });
  await waitFor(async () => expect(await countRequests()).toBe(before + 1));
});
