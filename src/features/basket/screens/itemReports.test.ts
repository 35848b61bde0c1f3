import { moengage } from '@/platform/moengage';
import { getFormattedCartEntries } from '../state/cartItems';
import { reportRemoval } from './itemReports';

test('a removed item is reported to marketing with its quantity, stock and prices', async () => {
  const track = jest.spyOn(moengage, 'trackEvent');
  const product = { code: '7', colorVariantCode: '6', stock: { stockLevel: 3 }, threshold: 5 };
  const [row] = getFormattedCartEntries([
    { quantity: 2, basePrice: { value: 500 }, totalPrice: { value: 800 }, product },
  ]);
  if (row && !row.isCombo) reportRemoval(row);
  await Promise.resolve();
  expect(track).toHaveBeenCalledWith(
    'EVENT_REMOVE_FROM_CART',
    expect.objectContaining({
      mo_prod_id: '6',
      mo_quantity: 2,
      'Stock status': 'only 3 left',
      'Price status': 'Original price 1000 / Discounted price 800',
    }),
  );
});
