/** The basket that opens is the services' own, as long as they can be asked for it. */
import { fault, freshStart, received, remember, startApp } from '../../../../jest/app';
import { fillBasket, inStock } from '../../../../jest/basket';
import { stored } from '../../../../jest/storage';
import { issueTokens } from '../../../../sandbox/tokens';
import { getCartEntries } from '../state/cart';
import { onBeforeBasketPageLoadAction } from '../state/requests';

const [CODE = ''] = inStock;
const THE_BASKET = '/cart-1?';

beforeEach(async () => {
  await freshStart();
  const { owner } = fillBasket([[CODE, 2]]);
  remember({ _kvnupin: '560001', loggedIn_refresh_token: issueTokens(owner).refresh_token });
});

async function open() {
  const { store, until, restored } = startApp();
  await restored;
  store.dispatch(onBeforeBasketPageLoadAction({ showHideShimmer: true }));
  await until(({ basket }) => !basket.showShimmer);
  return store.getState();
}

test.each([
  ['the services fail three times', { match: THE_BASKET, times: 3, status: 500 }],
  ['the line is lost', { match: THE_BASKET, drop: 'before' }],
  ['delivery can not be asked about', { match: 'cp/pincode', times: 99, status: 401 }],
  ['the phone has forgotten which one it is', undefined],
] as const)('it is there, though %s', async (_, problem) => {
  if (problem) await fault(problem);
  else stored.delete('_kvnub');
  expect(getCartEntries(await open())).toMatchObject([{ code: CODE, quantity: 2 }]);
});

test('a refusal is not asked for again', async () => {
  await fault({ match: THE_BASKET, times: 9, status: 400 });
  expect((await open()).basket.isLost).toBe(true);
  expect(await received(THE_BASKET)).toHaveLength(1);
});
