import { act, fireEvent, screen } from '@testing-library/react-native';
import { resetAppAndSandbox } from '../../../../../jest/app';
import { openRoute } from '../../../../../jest/route';
import { replaceCart } from '../../state/cart';
import type { CartResponse } from '../../state/cartResponse';
import { toFormattedCart } from '../../state/formattedCart';
import { FreeShippingNudge } from './FreeShippingNudge';

jest.mock('build:concept', () => ({ BUILD_CONCEPT: 'nesterra' }));

beforeEach(resetAppAndSandbox);

const row = (value: number, facts = {}) => ({
  quantity: 1,
  totalPrice: { value },
  product: { code: '1', ...facts },
});

async function openNudge() {
  const { store } = await openRoute('Cart', {}, FreeShippingNudge);
  return (response: CartResponse) => act(() => void store.dispatch(replaceCart(toFormattedCart(response))));
}

test('a closed banner appears again when the total changes, and stays when the old total returns', async () => {
  const show = await openNudge();
  const isShownAt = (value: number) => {
    show({ entries: [row(value)] });
    return screen.queryByRole('button', { name: 'Close' }) !== null;
  };
  expect(isShownAt(500)).toBe(true);
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect([500, 1200, 500].map(isShownAt)).toEqual([false, true, true]);
});

const BANNERS: [string, RegExp, CartResponse][] = [
  ['promises free shipping for small items above ₹999', /^Good news!/, { entries: [row(1000)] }],
  [
    "doesn't promise free shipping if the total is above ₹999 only because of a gift card",
    /^Free/,
    { entries: [row(900), row(900, { isGiftCard: true })] },
  ],
  [
    "doesn't promise free shipping if there is a shipping charge",
    /^Free/,
    { entries: [row(1000)], charges: { shippingCharge: 49 } },
  ],
  [
    "doesn't promise free shipping if there is a delivery charge for furniture",
    /^Free/,
    { entries: [row(1000)], charges: { furnitureCharge: 499 } },
  ],
];

test.each(BANNERS)('the banner %s', async (_, message, response) => {
  const show = await openNudge();
  show(response);
  screen.getByText(message);
});
