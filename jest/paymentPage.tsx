/** The checkout's own screen, opened at its payment step. */
import { act, screen } from '@testing-library/react-native';
import { useSelector } from 'react-redux';
import QuickCheckout from '@/features/checkout/screens/page/QuickCheckout';
import { alertChannel } from '@/services/alerts/alertManager';
import { getUserInfo } from '@/services/session/user';
import { freshStart } from './app';
import { fillBasket, inStock } from './basket';
import { answered, goToPayment } from './payment';
import { openRoute } from './route';

const CheckoutPage = () => (useSelector(getUserInfo).uid ? <QuickCheckout /> : null);

export const button = (name: string | RegExp) => screen.getByRole('button', { name });

export const settled = () => act(answered);

export async function openPayment(pieces = 1, products = 1) {
  await freshStart();
  alertChannel.set({ isAlertVisible: false, currentAlert: null, stripVisible: false, stripData: null });
  const cart = fillBasket(inStock.slice(0, products).map((code) => [code, pieces]));
  const app = await openRoute('QuickCheckout', {}, CheckoutPage);
  await act(() => goToPayment(app, cart));
  return app;
}
