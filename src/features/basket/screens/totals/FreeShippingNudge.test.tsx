import { act, fireEvent, screen } from '@testing-library/react-native';
import { freshStart } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { updateCartDetailsFromAddToBasketSaga } from '../../state/cart';
import { getFormattedCartResponseData } from '../../state/formattedCart';
import { FreeShippingNudge } from './FreeShippingNudge';

jest.mock('build:concept', () => ({ BUILD_CONCEPT: 'nesterra' }));

beforeEach(freshStart);

test('a closed nudge comes back with another sum, and stays when the first one returns', async () => {
  const { store } = await openRoute('Cart', {}, FreeShippingNudge);
  const isShownAt = (value: number) => {
    const entries = [{ quantity: 1, totalPrice: { value }, product: { code: '1' } }];
    const cart = getFormattedCartResponseData({ entries });
    act(() => void store.dispatch(updateCartDetailsFromAddToBasketSaga(cart)));
    return screen.queryByRole('button', { name: 'Close' }) !== null;
  };
  expect(isShownAt(500)).toBe(true);
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect([500, 1200, 500].map(isShownAt)).toEqual([false, true, true]);
});
