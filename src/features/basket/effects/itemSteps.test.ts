/** Tests that a change affects the tapped item or nothing, even if the cart has changed since it was loaded. */
import { BUILD_CONCEPT } from 'build:concept';
import { loadScenario, resetAppAndSandbox, startApp } from '../../../../jest/app';
import { inStockCodes, signInCartOwner, signInWithBasket } from '../../../../jest/basket';
import { findSampleProduct } from '../../../../sandbox/basketScenarios';
import { type Cart, sandboxData } from '../../../../sandbox/sandboxData';
import { getCartEntries } from '../state/cart';
import type { CartItem } from '../state/cartItems';
import { getRemovedItem } from '../state/page';
import {
  addBasketItemToFavouriteListAction,
  loadBasketPage,
  removeItemFromBasketAction,
  updateBasketItemQtyAction,
} from '../state/requests';
import { flattenCombos } from './itemSteps';

const [FIRST = '', SECOND = '', THIRD = ''] = inStockCodes;

const CHANGES = {
  'removing an item': removeItemFromBasketAction,
  'moving an item to the favourites': addBasketItemToFavouriteListAction,
  'increasing the quantity': (item: CartItem) =>
    updateBasketItemQtyAction({ item, newQuantity: item.quantity + 1 }),
} as const;

const unitsIn = ({ entries }: Cart) =>
  Object.fromEntries(entries.map(({ code, quantity }) => [code, quantity]));

async function openBasket() {
  const { store, until, restored } = startApp();
  await restored;
  store.dispatch(loadBasketPage({ showHideLoader: true }));
  await until((state) => getCartEntries(state).length && !state.basket.processing);
  const shown = flattenCombos(getCartEntries(store.getState()));
  const tap = async (change: keyof typeof CHANGES, isMeant: (item: CartItem) => boolean) => {
    const item = shown.find(isMeant);
    if (!item) throw new Error('No such row');
    store.dispatch(CHANGES[change](item));
    await until(({ basket }) => !basket.processing);
  };
  return { tap, until };
}

/** Fills the cart with combos of two products, and with further units of the second one. */
async function fillWithPairs(quantity: number) {
  await loadScenario('basket-combo');
  const cart = sandboxData.carts.find(({ concept, owner }) => concept === BUILD_CONCEPT && owner);
  const [one, , other] = cart?.entries ?? [];
  if (!cart || !one || !other) throw new Error('No such basket');
  signInCartOwner(cart);
  cart.entries = [
    { ...one, quantity: 3 },
    { ...other, quantity },
  ];
  return { cart, one, other };
}

beforeEach(resetAppAndSandbox);

test.each([
  ['removing an item', { [THIRD]: 1 }],
  ['moving an item to the favourites', { [THIRD]: 1 }],
  ['increasing the quantity', { [SECOND]: 3, [THIRD]: 1 }],
] as const)(
  '%s changes the right item even if another phone has removed the first one',
  async (change, left) => {
    const cart = signInWithBasket([FIRST, SECOND, THIRD].map((code) => [code, code === SECOND ? 2 : 1]));
    const { tap } = await openBasket();
    cart.entries.shift();
    await tap(change, ({ code }) => code === SECOND);
    expect(unitsIn(cart)).toEqual(left);
  },
);

const empty = (cart: Cart) => cart.entries.splice(0);
const order = () => sandboxData.carts.splice(0);

test.each([
  ['removing an item', 'emptied', empty, 'We have removed this item from your cart.'],
  ['removing an item', 'ordered', order, 'We have removed this item from your cart.'],
  ['increasing the quantity', 'emptied', empty, 'Update Item quantity failed. Try again later.'],
] as const)(
  '%s shows the right message if another phone has %s the cart in the meantime',
  async (change, _, changeCart, message) => {
    const cart = signInWithBasket([[FIRST, 1]]);
    const { tap, until } = await openBasket();
    changeCart(cart);
    await tap(change, ({ code }) => code === FIRST);
    await until(({ basket }) => basket.notifications.notifyMessage === message);
  },
);

test.each([
  ['removing an item', -1],
  ['increasing the quantity', 1],
] as const)("%s doesn't change a combo that contains the same product", async (change, more) => {
  const { cart, one, other } = await fillWithPairs(4);
  const { tap } = await openBasket();
  await tap(change, ({ code, quantity }) => code === other.code && quantity === 1);
  expect(unitsIn(cart)).toEqual({ [one.code]: 3, [other.code]: 4 + more });
});

test.each([
  ['that is low in stock', 'One left of each size', 1],
  ['with a limit of two per order', 'At most two in one order', 2],
])('undoing the removal of a product %s restores only the available quantity', async (_, shows, most) => {
  const code = findSampleProduct(BUILD_CONCEPT, shows)?.sizes[0]?.code ?? '';
  signInWithBasket([
    [code, most + 1],
    [FIRST, 1],
  ]);
  const { tap, until } = await openBasket();
  await tap('removing an item', (item) => item.code === code);
  await until((state) => getRemovedItem(state)[0]?.quantity === most);
});

test('undoing a removal counts the units in combos towards the limit per order', async () => {
  const { other } = await fillWithPairs(6);
  const { tap, until } = await openBasket();
  await tap('removing an item', ({ code, quantity }) => code === other.code && quantity === 5);
  await until((state) => getRemovedItem(state)[0]?.quantity === 4);
});
