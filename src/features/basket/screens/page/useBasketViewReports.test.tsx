import { BUILD_CONCEPT } from 'build:concept';
import { useRoute } from '@react-navigation/native';
import { act, waitFor } from '@testing-library/react-native';
import { navigate, navigationRef } from '@/services/navigation/navigation';
import { getSdkEvents, resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { replaceCart } from '../../state/cart';
import type { CartResponseEntry } from '../../state/cartResponse';
import { toFormattedCart } from '../../state/formattedCart';
import { useBasketViewReports } from './useBasketViewReports';

beforeEach(resetAppAndSandbox);

const line = (name: string, category?: string): CartResponseEntry => ({
  quantity: 1,
  product: {
    code: name,
    name,
    brand: { name: 'Own' },
    categories: category ? [{ name: category, code: category }] : [],
  },
});
const basket = (total: number, ...entries: CartResponseEntry[]) =>
  replaceCart(toFormattedCart({ totalPrice: { value: total }, totalUnitCount: entries.length, entries }));

function Cart() {
  useBasketViewReports();
  return null;
}

test('each basket that the shopper sees is reported once, with the products of its combos', async () => {
  const { store } = await openRoute('Cart', {}, () => useRoute().name === 'Cart' && <Cart />);
  const show = (action: ReturnType<typeof basket>) => act(() => void store.dispatch(action));
  const combo = {
    multiProductPromotion: true,
    productPromoMsg: '2 for 1',
    entries: [line('Shirt', 'Tops'), line('Hat')],
  };
  show(basket(0));
  show(basket(100, line('Shirt', 'Tops')));
  show(basket(100, line('Shirt', 'Tops')));
  act(() => navigate('/in/en/my-account/orders'));
  act(() => navigationRef.goBack());
  show(basket(150, combo));
  await waitFor(async () =>
    expect((await getSdkEvents('view_cart')).map(({ data }) => data.value)).toEqual([100, 150]),
  );
  const brand = `Own/${BUILD_CONCEPT}`;
  expect((await getSdkEvents('EVENT_BASKET_VIEW')).map(({ data }) => data)).toEqual([
    expect.objectContaining({ 'Product name': 'Shirt', 'brand/concept': brand, category_name: 'Tops' }),
    expect.objectContaining({
      'Product name': ['Shirt', 'Hat'],
      'brand/concept': [brand, brand],
      category_name: ['Tops'],
    }),
  ]);
});
