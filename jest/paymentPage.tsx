/** Opens the checkout page at its payment step. */
import { act, screen } from '@testing-library/react-native';
import { useSelector } from 'react-redux';
import QuickCheckout from '@/features/checkout/screens/page/QuickCheckout';
import { observableAlerts } from '@/services/alerts/alertManager';
import { getUserInfo } from '@/services/session/user';
import { resetAppAndSandbox } from './app';
import { inStockCodes, signInWithBasket } from './basket';
import { goToPayment, waitUntilLoaded } from './payment';
import { openRoute } from './route';

/** Shows the checkout only after `goToPayment` has added the shopper to the state. */
const CheckoutPage = () => (useSelector(getUserInfo).uid ? <QuickCheckout /> : null);

export const getButton = (name: string | RegExp) => screen.getByRole('button', { name });

/** Waits until the loading overlay has disappeared, and updates the page. */
export const waitForPaymentPage = () => act(waitUntilLoaded);

/** Opens the payment step with a new cart. `quantity` is that of each product. */
export async function openPayment(quantity = 1, productCount = 1) {
  await resetAppAndSandbox();
  observableAlerts.set({ isAlertVisible: false, currentAlert: null, stripVisible: false, stripData: null });
  const cart = signInWithBasket(inStockCodes.slice(0, productCount).map((code) => [code, quantity]));
  const app = await openRoute('QuickCheckout', {}, CheckoutPage);
  await act(() => goToPayment(app, cart));
  return app;
}
