/** The basket that opens is the services' own, as long as they can be asked for it. */
import { waitFor } from '@testing-library/react-native';
import { getUserCheckoutState, updateUserCheckoutStateAction } from '@/features/checkout/state/steps';
import { getFetchBinBasedOfferData } from '@/features/payment/state/bankOffers';
import { fault, freshStart, received, remember, startApp } from '../../../../jest/app';
import { fillBasket, inStock } from '../../../../jest/basket';
import { hold } from '../../../../jest/hold';
import { stored } from '../../../../jest/storage';
import { issueTokens } from '../../../../sandbox/tokens';
import { BASKET_GET_CART_INFO_SAGA } from '../state/actionTypes';
import { getCartEntries } from '../state/cart';
import { onAfterBasketPageLoadAction, onBeforeBasketPageLoadAction } from '../state/requests';

const [CODE = ''] = inStock;
const THE_BASKET = '/cart-1?';

beforeEach(async () => {
  await freshStart();
  const { owner } = fillBasket([[CODE, 2]]);
  remember({ _kvnupin: '560001', loggedIn_refresh_token: issueTokens(owner).refresh_token });
});

async function startToOpen() {
  const { store, until, restored } = startApp();
  await restored;
  store.dispatch(onBeforeBasketPageLoadAction({ showHideShimmer: true }));
  return { store, until };
}

async function open() {
  const { store, until } = await startToOpen();
  await until(({ basket }) => !basket.showShimmer);
  return store.getState();
}

test.each([
  ['the services fail three times', { match: THE_BASKET, times: 3, status: 500 }],
  ['the line is lost', { match: THE_BASKET, drop: 'before' }],
  ['delivery can not be asked about', { match: 'cp/pincode', times: 99, status: 401 }],
  ['the phone has forgotten which one it is', undefined],
  [
    'the services have given up the one that the phone knows',
    { match: THE_BASKET, status: 400, body: { errors: [{ type: 'ForbiddenError' }] } },
  ],
] as const)('it is there, though %s', async (_, problem) => {
  if (problem) await fault(problem);
  else stored.delete('_kvnub');
  expect(getCartEntries(await open())).toMatchObject([{ code: CODE, quantity: 2 }]);
});

test('it is there, though nobody ever says what delivery costs', async () => {
  hold('cp/pincode');
  jest.useFakeTimers({ doNotFake: ['setImmediate'] });
  try {
    const { store } = await startToOpen();
    await waitFor(async () => expect(await received('cp/pincode')).toHaveLength(1));
    await jest.advanceTimersByTimeAsync(10000);
    await waitFor(() =>
      expect(getCartEntries(store.getState())).toMatchObject([{ code: CODE, quantity: 2 }]),
    );
  } finally {
    await jest.advanceTimersByTimeAsync(30000);
    jest.useRealTimers();
  }
});

test("the banks' offers are asked for beside it, and neither waits for the other", async () => {
  const [offersCome, basketComes] = [hold('offers/bank'), hold(THE_BASKET)];
  const { store, until } = await startToOpen();
  await waitFor(async () => expect(await received('offers/bank')).toHaveLength(1));
  await waitFor(async () => expect(await received(THE_BASKET)).toHaveLength(1));
  await basketComes();
  await until(({ basket }) => !basket.showShimmer);
  expect(getFetchBinBasedOfferData(store.getState())).toEqual([]);
  await offersCome();
  await until((state) => getFetchBinBasedOfferData(state).length);
});

test('a checkout that the shopper has gone back to before it came stays at its step', async () => {
  const basketComes = hold(THE_BASKET);
  const { store, until } = await startToOpen();
  store.dispatch(updateUserCheckoutStateAction(2));
  await basketComes();
  await until((state) => getCartEntries(state).length);
  expect(getUserCheckoutState(store.getState())).toBe(2);
});

test('a refusal is not asked for again', async () => {
  await fault({ match: THE_BASKET, times: 9, status: 400 });
  expect((await open()).basket.isLost).toBe(true);
  expect(await received(THE_BASKET)).toHaveLength(1);
});

test('others than its page can bring the basket up to date, or ask what it goes by', async () => {
  const { store, until } = startApp();
  store.dispatch(onAfterBasketPageLoadAction({}));
  await until((state) => getCartEntries(state).length);
  const asked = async () => (await received('/users/current/carts?')).length;
  const before = await asked();
  store.dispatch({ type: BASKET_GET_CART_INFO_SAGA });
  await waitFor(async () => expect(await asked()).toBe(before + 1));
});
