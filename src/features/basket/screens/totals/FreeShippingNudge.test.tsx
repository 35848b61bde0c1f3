import { act, fireEvent, screen } from '@testing-library/react-native';
import { freshStart } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { updateCartDetailsFromAddToBasketSaga } from '../../state/cart';
import type { CartAnswer } from '../../state/cartAnswer';
import { getFormattedCartResponseData } from '../../state/formattedCart';
import { FreeShippingNudge } from './FreeShippingNudge';

jest.mock('build:concept', () => ({ BUILD_CONCEPT: 'nesterra' }));

beforeEach(freshStart);

const row = (value: number, facts = {}) => ({
  quantity: 1,
  totalPrice: { value },
  product: { code: '1', ...facts },
});

async function openNudge() {
  const { store } = await openRoute('Cart', {}, FreeShippingNudge);
  return (answer: CartAnswer) =>
    act(
      () => void store.dispatch(updateCartDetailsFromAddToBasketSaga(getFormattedCartResponseData(answer))),
    );
}

test('a closed nudge comes back with another sum, and stays when the first one returns', async () => {
  const show = await openNudge();
  const isShownAt = (value: number) => {
    show({ entries: [row(value)] });
    return screen.queryByRole('button', { name: 'Close' }) !== null;
  };
  expect(isShownAt(500)).toBe(true);
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect([500, 1200, 500].map(isShownAt)).toEqual([false, true, true]);
});

test.each<[string, RegExp, CartAnswer]>([
  ['things for more than ₹999', /^Good news!/, { entries: [row(1000)] }],
  ['a gift card that makes up the sum', /^Free/, { entries: [row(900), row(900, { isGiftCard: true })] }],
  ['a parcel that costs', /^Free/, { entries: [row(1000)], charges: { shippingCharge: 49 } }],
  ['a van that costs', /^Free/, { entries: [row(1000)], charges: { furnitureCharge: 499 } }],
])('free delivery is promised only where it is free: %s', async (_, words, answer) => {
  const show = await openNudge();
  show(answer);
  screen.getByText(words);
});
