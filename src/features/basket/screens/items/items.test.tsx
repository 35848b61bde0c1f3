/** Tests that an item shows the problem that prevents the checkout, and that the shopper can solve it there. */
import { BUILD_CONCEPT } from 'build:concept';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { OverlayHost } from '@/ui/views/Overlay';
import { loadScenario, resetAppAndSandbox, simulateFault } from '../../../../../jest/app';
import { inStockCodes, signInCartOwner, signInWithBasket } from '../../../../../jest/basket';
import { openRoute } from '../../../../../jest/route';
import { findSampleProduct } from '../../../../../sandbox/basketScenarios';
import { memberships } from '../../../../../sandbox/catalogue/unlisted';
import { sandboxData } from '../../../../../sandbox/sandboxData';
import { toCartRecord } from '../../../../../sandbox/services/commerce/carts/cartRecord';
import { loadBasketPage } from '../../state/requests';
import { BasketDrawer } from '../drawers/BasketDrawer';
import { BasketItemsSection } from './BasketItemsSection';

beforeEach(resetAppAndSandbox);

/** Opens the basket, and returns a function that loads it again. */
async function openBasket() {
  const { store, until } = await openRoute('Cart', {}, () => (
    <OverlayHost>
      <BasketItemsSection />
      <BasketDrawer />
    </OverlayHost>
  ));
  const load = async () => {
    act(() => void store.dispatch(loadBasketPage({})));
    await act(() => until(({ basket }) => !basket.processing && basket.cartData.totalItems > 0));
  };
  await load();
  return load;
}
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

test.each([
  [
    'a product that is low in stock',
    findSampleProduct(BUILD_CONCEPT, 'One left of each size'),
    2,
    /^Item low in stock/,
  ],
  [
    'a product with a limit per order',
    findSampleProduct(BUILD_CONCEPT, 'At most two in one order'),
    3,
    /^Maximum allowed/,
  ],
  ['a membership', memberships[0], 2, /^Maximum allowed/],
])('the shopper can reduce a quantity that is too high for %s', async (_, product, quantity, warning) => {
  const cart = signInWithBasket([[product?.sizes[0]?.code ?? '', quantity]]);
  await openBasket();
  screen.getByText(warning);
  press(/^Quantity/);
  press('SELECT');
  await waitFor(() => expect(screen.queryByText(warning)).toBeNull());
  expect(cart.entries).toMatchObject([{ quantity: quantity - 1 }]);
});

test('a valid quantity stays selected even if the limit per order is unknown', async () => {
  const cart = signInWithBasket([[inStockCodes[0] ?? '', 3]]);
  const response = JSON.stringify(toCartRecord(cart));
  const body: unknown = JSON.parse(response, (name, value) => (name === 'threshold' ? undefined : value));
  await simulateFault({ match: `/${cart.code}?`, times: 99, status: 200, body });
  const load = await openBasket();
  press(/^Quantity/);
  press('SELECT');
  await load();
  expect(cart.entries).toMatchObject([{ quantity: 3 }]);
});

test('when the shopper selects a quantity, units in combos count towards the limit per order', async () => {
  await loadScenario('basket-combo');
  const cart = sandboxData.carts.find(({ concept, owner }) => concept === BUILD_CONCEPT && owner);
  if (!cart) throw new Error('No such basket');
  signInCartOwner(cart);
  await openBasket();
  fireEvent.press(screen.getAllByRole('button', { name: /^Quantity/ }).at(-1) as never);
  fireEvent.press(screen.getAllByRole('radio').at(-1) as never);
  press('SELECT');
  await waitFor(() => expect(cart.entries.at(-1)?.quantity).toBe(5));
});

test('a closed combo opens if one of its products is sold out', async () => {
  await loadScenario('basket-combo');
  const cart = sandboxData.carts.find(({ concept, owner }) => concept === BUILD_CONCEPT && owner);
  if (!cart) throw new Error('No such basket');
  signInCartOwner(cart);
  const load = await openBasket();
  press(/^View combo/);
  press(/^Hide combo/);
  sandboxData.soldOut.add(cart.entries[0]?.code ?? '');
  await load();
  screen.getByText('Out of stock');
  expect(screen.queryByRole('button', { name: /combo/ })).toBeNull();
  sandboxData.soldOut.clear();
  await load();
  press(/^Hide combo/);
});
