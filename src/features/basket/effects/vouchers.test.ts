/** One promo code at a time: what the shopper is told, and what is on the basket, whatever happens on the way. */
import { BUILD_CONCEPT } from 'build:concept';
import { fault, freshStart, remember, startApp } from '../../../../jest/app';
import { catalogue } from '../../../../sandbox/catalogue';
import { issueTokens } from '../../../../sandbox/tokens';
import { type Cart, world } from '../../../../sandbox/world';
import { getAppliedCartPromotion, getTotalItems } from '../state/cart';
import { updateUserSelectedPromoVoucher } from '../state/forms';
import { APPLY_VOUCHER_ERROR } from '../state/messages';
import { applyVoucherAction, onBeforeBasketPageLoadAction } from '../state/requests';

const dear = catalogue[BUILD_CONCEPT].products
  .filter(({ special }) => !special.isGiftCard)
  .flatMap(({ sizes }) => sizes.filter(({ stock }) => stock > 5));

async function openBasket() {
  const [owner] = world.shoppers;
  const cart: Cart = {
    concept: BUILD_CONCEPT,
    guid: 'guid-1',
    code: 'cart-1',
    owner,
    entries: dear.slice(0, 3).map(({ code }) => ({ code, quantity: 5 })),
    vouchers: ['TREAT200'],
  };
  world.carts.splice(0, world.carts.length, cart);
  remember({
    loggedIn_access_token: issueTokens(owner).access_token,
    _kvnemail: owner?.uid,
    _kvnub: cart.code,
  });
  const app = startApp();
  await app.restored;
  app.store.dispatch(onBeforeBasketPageLoadAction({ showHideLoader: true }));
  await app.until((state) => getTotalItems(state) && !state.basket.processing);
  return { ...app, cart };
}

beforeEach(freshStart);

test.each([
  ['takes the place of the old one', 'TODAY100', undefined, ['TODAY100'], ''],
  [
    'that is refused leaves none, and the basket says so',
    'MONSOON100',
    undefined,
    [],
    'This voucher can not be redeemed, please select a different voucher',
  ],
  [
    'is there, though the answer got lost',
    'TODAY100',
    { match: '/vouchers', times: 1, drop: 'after' },
    ['TODAY100'],
    '',
  ],
  [
    'that can neither be applied nor given up leaves what the services hold',
    'TODAY100',
    { match: '/vouchers', times: 99, drop: 'after' },
    [],
    APPLY_VOUCHER_ERROR,
  ],
] as const)('a new promo code %s', async (_, code, problem, left, message) => {
  const { store, until, cart } = await openBasket();
  if (problem) await fault(problem);
  store.dispatch(updateUserSelectedPromoVoucher({ selectedCode: code }));
  store.dispatch(applyVoucherAction({ voucherType: 'PROMO_VOUCHER' }));
  await until(({ basket }) => !basket.processing && basket.userPromoVoucherForm.apiErrorMessage === message);
  await until((state) => (getAppliedCartPromotion(state)?.voucherCode ?? '') === (left[0] ?? ''));
  expect(cart.vouchers).toEqual(left);
});

test('the basket is covered until the change is made, though the page comes up to date before that', async () => {
  const { store, until, cart } = await openBasket();
  store.dispatch(onBeforeBasketPageLoadAction({}));
  store.dispatch(updateUserSelectedPromoVoucher({ selectedCode: 'TODAY100' }));
  store.dispatch(applyVoucherAction({ voucherType: 'PROMO_VOUCHER' }));
  await until(({ basket }) => !basket.processing);
  expect(cart.vouchers).toEqual(['TODAY100']);
});
