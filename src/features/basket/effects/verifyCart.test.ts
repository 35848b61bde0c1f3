import { BUILD_CONCEPT } from 'build:concept';
import { act, waitFor } from '@testing-library/react-native';
import { AlertManager } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { navigationRef } from '@/services/navigation/navigation';
import { loadScenario, resetAppAndSandbox, simulateFault } from '../../../../jest/app';
import { signInCartOwner } from '../../../../jest/basket';
import { openRoute } from '../../../../jest/route';
import { sandboxData } from '../../../../sandbox/sandboxData';
import { verifyCartAndOpenCheckoutAction } from '../state/requests';

beforeEach(async () => {
  await resetAppAndSandbox();
  AlertManager.hide();
});

async function proceed(basket: string, isReplaced = false) {
  await loadScenario(basket);
  const cart = sandboxData.carts.find(({ concept, owner }) => concept === BUILD_CONCEPT && owner);
  if (cart) signInCartOwner(cart);
  if (cart && isReplaced) cart.code = 'another';
  const { store } = await openRoute('Cart');
  return () => act(() => void store.dispatch(verifyCartAndOpenCheckoutAction()));
}

test.each([
  ['a valid cart', false],
  ['a cart that has replaced the one stored on the phone', true],
])('the checkout opens with %s', async (_, isReplaced) => {
  const go = await proceed('basket-products', isReplaced);
  go();
  await waitFor(() => expect(navigationRef.getCurrentRoute()?.name).toBe('QuickCheckout'));
  expect(Loader.getLoadingState()).toBe(false);
});

const GENERIC_MESSAGE = 'Something went wrong. Please try after sometime. (QC-NE-01)';
test.each([
  [
    'a product is sold out',
    'basket-sold-out',
    undefined,
    'Remove the out of stock products from basket & check out. (QC-VL-05)',
  ],
  [
    'a voucher has expired',
    'basket-old-voucher',
    undefined,
    'The applied voucher is expired, got to basket page and remove your voucher. (QC-VL-05)',
  ],
  ['the backend fails', 'basket-products', { status: 500 }, GENERIC_MESSAGE],
  ['the request is lost', 'basket-products', { drop: 'before' }, GENERIC_MESSAGE],
] as const)("an error is shown and the checkout doesn't open if %s", async (_, basket, problem, message) => {
  const go = await proceed(basket);
  if (problem) await simulateFault({ match: '/carts/', times: 9, ...problem });
  go();
  await waitFor(() => expect(AlertManager.getAlertState().currentAlert).toMatchObject({ message }));
  expect(navigationRef.getCurrentRoute()?.name).toBe('Cart');
  expect(Loader.getLoadingState()).toBe(false);
});
