/** Whatever goes wrong on the way, the basket on the screen is the one that the services hold, and nothing happens twice. */
import { BUILD_CONCEPT } from 'build:concept';
import type { UnknownAction } from 'redux';
import { alertChannel } from '@/services/alerts/alertManager';
import { fault, freshStart, remember, startApp } from '../../../../jest/app';
import { catalogue } from '../../../../sandbox/catalogue';
import { issueTokens } from '../../../../sandbox/tokens';
import { type Cart, world } from '../../../../sandbox/world';
import { getCartEntries } from '../state/cart';
import type { CartItem } from '../state/cartItems';
import {
  addBasketItemToFavouriteListAction,
  addFavouriteItemToBasketAction,
  addRemovedItemToBasketAction,
  applyVoucherAction,
  onBeforeBasketPageLoadAction,
  removeItemFromBasketAction,
  removeVoucherAction,
  updateBasketItemQtyAction,
} from '../state/requests';

const [FIRST = '', SECOND = '', THIRD = ''] = catalogue[BUILD_CONCEPT].products.flatMap(
  ({ sizes, special }) =>
    special.isGiftCard ? [] : sizes.filter(({ stock }) => stock > 5).map(({ code }) => code),
);
const VOUCHER = 'SORRY50';
const THIRD_ITEM = {
  requestType: 'UNDO_REMOVED_ITEM',
  code: THIRD,
  colorVariantCode: THIRD,
  name: '',
  image: '',
  quantity: 2,
  isGiftCard: false,
} as const;

type Held = readonly [code: string, quantity: number][];
const BEFORE: Held = [
  [FIRST, 2],
  [SECOND, 1],
];

interface Change {
  start: (item: CartItem) => UnknownAction;
  after: Held;
  vouchers?: string[];
  /** In the address of its own request. */
  match?: string;
}
const CHANGES: Readonly<Record<string, Change>> = {
  'a new quantity': {
    start: (item) => updateBasketItemQtyAction({ item, newQuantity: 3 }),
    after: [
      [FIRST, 3],
      [SECOND, 1],
    ],
  },
  'a removal': { start: removeItemFromBasketAction, after: [[SECOND, 1]] },
  'an undone removal': {
    start: () => addRemovedItemToBasketAction(THIRD_ITEM),
    after: [...BEFORE, [THIRD, 2]],
  },
  'a move to the favourites': { start: addBasketItemToFavouriteListAction, after: [[SECOND, 1]] },
  'a favourite for the basket': {
    start: () => addFavouriteItemToBasketAction({ productcode: THIRD, colorVariantCode: THIRD }),
    after: [...BEFORE, [THIRD, 1]],
  },
  'a voucher': {
    start: () => applyVoucherAction({ voucherType: 'REFUND_VOUCHER', refundCode: VOUCHER }),
    after: BEFORE,
    vouchers: [VOUCHER],
    match: '/vouchers',
  },
  'a voucher taken off': {
    start: () => removeVoucherAction({ voucherType: 'REFUND_VOUCHER', voucherCode: VOUCHER }),
    after: BEFORE,
    vouchers: [],
    match: '/vouchers',
  },
};

/** What changes the basket, what tells the price of delivery, and the basket itself. */
const REQUESTS = ['the change', 'cp/pincode', '/cart-1?'];
const FAULTS = {
  'is refused once': { status: 500 },
  'is cut off before its work': { drop: 'before' },
  'is cut off after its work': { drop: 'after' },
  'is refused for good': { status: 500, times: 99 },
} as const;

const CASES = Object.keys(CHANGES).flatMap((change) =>
  REQUESTS.flatMap((match) =>
    Object.keys(FAULTS).map((kind) => [change, match, kind as keyof typeof FAULTS] as const),
  ),
);

async function openBasket(vouchers: string[]) {
  const [owner] = world.shoppers;
  const cart: Cart = {
    concept: BUILD_CONCEPT,
    guid: 'guid-1',
    code: 'cart-1',
    owner,
    entries: BEFORE.map(([code, quantity]) => ({ code, quantity })),
    vouchers,
  };
  world.carts.splice(0, world.carts.length, cart);
  remember({
    loggedIn_access_token: issueTokens(owner).access_token,
    _kvnemail: owner?.uid,
    _kvnub: cart.code,
    _kvnupin: '560001',
  });
  const app = startApp();
  await app.restored;
  app.store.dispatch(onBeforeBasketPageLoadAction({ showHideLoader: true }));
  await app.until((state) => getCartEntries(state).length === BEFORE.length && !state.basket.processing);
  return { ...app, cart };
}

const heldBy = ({ entries }: Cart): Held => entries.map(({ code, quantity }) => [code, quantity]);

beforeEach(async () => {
  await freshStart();
  alertChannel.get().stripData?.onHide();
});

test.each(CASES)('%s, when the request for %s %s', async (name, match, kind) => {
  const change = CHANGES[name];
  if (!change) throw new Error(name);
  const { store, until, cart } = await openBasket(change.vouchers?.length === 0 ? [VOUCHER] : []);
  const [item] = getCartEntries(store.getState()) as CartItem[];
  if (!item) throw new Error('The basket is empty');
  const { match: ofChange = '/entries' } = change;
  await fault({ match: match === 'the change' ? ofChange : match, ...FAULTS[kind] });
  store.dispatch(change.start(item));
  await until((state) => !state.basket.processing);

  const isForGood = kind === 'is refused for good';
  const isChangeRefused = isForGood && match === REQUESTS[0];
  expect(heldBy(cart)).toEqual(isChangeRefused ? BEFORE : change.after);
  if (change.vouchers && !isChangeRefused) expect(cart.vouchers ?? []).toEqual(change.vouchers);
  const shown = getCartEntries(store.getState()).map((row) => !row.isCombo && [row.code, row.quantity]);
  if (!isForGood || match === REQUESTS[0]) expect(shown).toEqual(heldBy(cart));
  expect(alertChannel.get().stripVisible).toBe(isForGood);
});
