/** From the basket in a store to the order, as a shopper meets it. */
import { BUILD_CONCEPT } from 'build:concept';
import { StackActions, useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Linking } from 'react-native';
import QuickCheckout from '@/features/checkout/screens/page/QuickCheckout';
import { getCartCodeSelector, getTotalPriceSelector } from '@/features/checkout/state/cart';
import { getUserCheckoutState } from '@/features/checkout/state/steps';
import ThankYou from '@/features/payment/screens/confirmation/ThankYou';
import { Loader } from '@/services/alerts/loader';
import { fetchFromHost } from '@/services/http';
import { navigationRef } from '@/services/navigation/navigation';
import { fault, freshStart, received } from '../../../../../jest/app';
import { fillBasket, inStock } from '../../../../../jest/basket';
import { hold } from '../../../../../jest/hold';
import { fillInstoreBasket, store as place, standAt } from '../../../../../jest/instore';
import { button, settled } from '../../../../../jest/paymentPage';
import { openRoute } from '../../../../../jest/route';
import { barcodeOf } from '../../../../../sandbox/catalogue/barcodes';
import { carryBags } from '../../../../../sandbox/catalogue/unlisted';
import { BANK_PAGE } from '../../../../../sandbox/services/bank';
import { world } from '../../../../../sandbox/world';
import { onAfterSelfCheckoutPageLoadAction } from '../../state/paymentRequests';
import { instoreCartTotalCount } from '../../state/selectors';
import CheckoutPage from '../basket/CheckoutPage';
import Scan from '../scan/Scan';

const PAGES: Readonly<Record<string, ComponentType>> = { Cart: CheckoutPage, Scan, QuickCheckout, ThankYou };
function Page() {
  const Shown = PAGES[useRoute().name];
  return Shown && <Shown />;
}

const [one = '', other = ''] = inStock;
const route = () => navigationRef.getCurrentRoute()?.name;

const press = async (name: string | RegExp) => fireEvent.press(await screen.findByRole('button', { name }));

async function openBasket() {
  await freshStart();
  const cart = fillInstoreBasket([[one, 3]]);
  const app = await openRoute('Cart', { query: { iS: 'true' } }, Page);
  await app.restored;
  act(() => void app.store.dispatch({ type: 'USER_REQUEST_FULFILLED', payload: { uid: cart.owner?.uid } }));
  return { ...app, cart, total: () => getTotalPriceSelector(app.store.getState()) };
}

async function proceed(...faults: Parameters<typeof fault>[0][]) {
  const app = await openBasket();
  for (const each of faults) await fault(each);
  await press('PROCEED');
  await press('Skip');
  await waitFor(() => expect(route()).toBe('QuickCheckout'));
  return app;
}

const tap = async (name: string | RegExp) => {
  fireEvent.press(button(name));
  await settled();
};
/** In the shopper's own app. */
const approve = (link = '') => {
  const payment = new URL(link).searchParams;
  return fetchFromHost(`${BANK_PAGE}?txnid=${payment.get('tr')}&amount=${payment.get('am')}`, {
    method: 'POST',
  });
};
const enter = (id: string, text: string) =>
  fireEvent.changeText(screen.getByTestId(`PAYMENT_${id}_FIELD`), text);

test('what is scanned is made cheaper, gets a bag, and is paid with points, a gift card and a UPI app', async () => {
  const { store, total, cart } = await openBasket();
  await press('Scan');
  fireEvent(await screen.findByTestId('camera'), 'barcodeScanned', { data: barcodeOf(other) });
  await press('GO TO BASKET');
  await press(/^Offers & Coupons/);
  fireEvent.changeText(await screen.findByLabelText('Enter voucher code'), 'SORRY50');
  await press('Apply');
  await press('OKAY');
  await press('PROCEED');
  fireEvent.press((await screen.findAllByRole('checkbox'))[0] as never);
  await press('Add & Proceed');
  await waitFor(() => expect(route()).toBe('QuickCheckout'));
  screen.getByText('(2/2)');
  expect(screen.queryByRole('button', { name: /^(EMI|Cash|Pay Later)/ })).toBeNull();
  const whole = total();

  await tap(/^Kelvara Reward Points/);
  enter('KVZ_USERKVZPOINTS', '150');
  await tap('Apply');
  expect(total()).toBe(whole - 90);
  await tap('Have a Gift Card?');
  enter('GIFTCARD_CARDNUMBER', '6003510000004821');
  enter('GIFTCARD_PINNUMBER', '123456');
  await tap('APPLY');
  expect(total()).toBe(whole - 590);
  fireEvent.press(screen.getByTestId('quick_checkout_bottom_section_price_details_details_button'));
  const rows = within(screen.getByTestId('quick_checkout_drawer_price_breakup'))
    .getAllByText(/^(- )?₹/)
    .map(({ props }) => Number([props.children].flat().join('').replace(/[₹ ]/g, '')));
  expect(rows.pop()).toBe(rows.reduce((sum, amount) => sum + amount));
  await tap('Hide');

  await tap(/^UPI/);
  expect(button('PAY NOW')).toBeDisabled();
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  jest.spyOn(Linking, 'openURL').mockImplementationOnce(async (link) => {
    expect(Number(new URL(link).searchParams.get('am'))).toBe(whole - 590);
    await approve(link);
  });
  await tap('PAY NOW');
  await screen.findByText(`5${cart.code}`);
  const [bag] = carryBags.filter(({ concept }) => concept === BUILD_CONCEPT);
  const things = [one, other, bag?.code];
  expect(world.shoppers[0]?.orders[0]).toMatchObject({
    inStore: place.code,
    payMode: 'UPI',
    vouchers: ['SORRY50'],
    entries: things.map((code) => ({ code })),
  });
  expect(instoreCartTotalCount(store.getState())).toBe(0);
});

test('while the UPI app is asked, the shopper may go back, but nothing there can be changed or paid again', async () => {
  const { cart } = await proceed();
  await tap(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValueOnce(true);
  fireEvent.press(button('PAY NOW'));
  await waitFor(() => expect(openURL).toHaveBeenCalled());
  await waitFor(() => expect(Loader.getLoadingState()).toBe(false));
  expect(button('PAY NOW')).toBeDisabled();
  expect(screen.queryByRole('button', { name: /^Net Banking/ })).toBeNull();
  act(() => navigationRef.goBack());
  await waitFor(() => expect(route()).toBe('Cart'));
  expect(button('PROCEED')).toBeDisabled();
  expect(screen.queryByRole('button', { name: 'Remove' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Scan' })).toBeNull();

  await approve(openURL.mock.lastCall?.[0]);
  await screen.findByText(`5${cart.code}`, {}, { timeout: 10_000 });
});

test.each([
  ['home', () => navigationRef.navigate('UberHome'), 'UberHome'],
  ['to the online basket', () => navigationRef.dispatch(StackActions.replace('Cart')), 'Cart'],
])('whoever leaves the basket meanwhile, %s, is not led to the payment', async (_, leave, page) => {
  await openBasket();
  const answerArrives = hold('billingDetails');
  await press('PROCEED');
  await press('Skip');
  await waitFor(async () => expect(await received('billingDetails')).toHaveLength(1));
  act(leave);
  await act(answerArrives);
  await settled();
  expect(route()).toBe(page);
});

test('a bill that does not come is asked for again from where it is missing', async () => {
  await proceed({ match: 'billingDetails', status: 500 });
  screen.getByText('Oops! something went wrong! Please try again later.');
  expect(screen.queryByRole('button', { name: 'PAY NOW' })).toBeNull();
  await tap('Try again');
  screen.getByText('Payment methods');
  expect(screen.queryByText(/^Oops/)).toBeNull();
});

const limit = { globalErrors: [{ statusCode: 'credit_threshold_exceed', params: [5000] }] };
const lowStock = { ...limit, cartEntryErrors: { 0: { statusCode: 'product.lowstock.error.msg' } } };
const ORDER = 'createPendingPaymentTransaction';

test.each([
  ['a bill above one limit', 'billingDetails', limit, /below ₹5000 amount/, ['Go to basket'], true],
  ['a bill for too much of a thing', 'billingDetails', lowStock, /out of stock/, ['Go to basket'], false],
  ['an order above one limit', ORDER, limit, /below ₹5000 amount/, [], true],
  ['an order for too much of a thing', ORDER, lowStock, /out of stock/, ['Go to basket'], true],
  ['an order refused by a new code', ORDER, { globalErrors: [{}] }, /technical issues/, ['Try again'], true],
])('%s says so, and leaves the ways on that there are', async (_, match, found, words, waysOn, isPayable) => {
  const { store } = await proceed();
  const [{ url = '', headers = {} } = {}] = await received('billingDetails');
  const bill = await (await fetchFromHost(url, { headers })).json();
  bill.result.cartValidationResponse = found;
  await fault({ match, status: 200, body: bill });
  if (match === ORDER) {
    await tap(/^UPI/);
    fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
    await tap('PAY NOW');
  } else {
    act(() => void store.dispatch(onAfterSelfCheckoutPageLoadAction()));
    await settled();
  }
  screen.getByText(words);
  const links = screen.queryAllByText(/^(Go to basket|Try again)$/);
  expect(links.map(({ props }) => props.children)).toEqual(waysOn);
  expect(screen.queryByText('Payment methods') !== null).toBe(isPayable);
});

test('points that the store refuses leave the sum as it was', async () => {
  const { total } = await proceed({ match: 'redeemPoints', status: 400 });
  const whole = total();
  await tap(/^Kelvara Reward Points/);
  enter('KVZ_USERKVZPOINTS', '150');
  await tap('Apply');
  screen.getByText('Oops! something went wrong! Please try again later.');
  expect(total()).toBe(whole);
});

test('a tap on PAY NOW while points are taken off does not pay the old sum', async () => {
  const { total } = await proceed();
  const whole = total();
  await tap(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  await tap(/^Kelvara Reward Points/);
  enter('KVZ_USERKVZPOINTS', '150');
  fireEvent.press(button('Apply'));
  fireEvent.press(button('PAY NOW'));
  await settled();
  expect(total()).toBe(whole - 90);
  expect(await received('createPendingPaymentTransaction')).toEqual([]);
});

test('whoever walks out before they pay is led back to the basket', async () => {
  const { store } = await proceed();
  await tap(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  standAt({ latitude: 0, longitude: 0 });
  await tap('PAY NOW');
  screen.getByText(/^You seem to be far away from store/);
  expect(screen.queryByText('Payment methods')).toBeNull();
  await tap('Go to basket');
  expect(route()).toBe('Cart');
  // Whoever opens a checkout now begins anew.
  expect(getUserCheckoutState(store.getState())).toBe(1);
});

test('an online checkout that waits below is about its own basket again', async () => {
  await freshStart();
  const online = fillBasket([[one, 1]]);
  fillInstoreBasket([[one, 3]]);
  const app = await openRoute('QuickCheckout', {}, Page);
  await app.restored;
  await settled();
  const isOnline = () => getCartCodeSelector(app.store.getState()) === online.code;
  expect(isOnline()).toBe(true);
  act(() => navigationRef.dispatch(StackActions.push('Cart', { query: { iS: 'true' } })));
  const answerArrives = hold('billingDetails');
  await press('PROCEED');
  await press('Skip');
  await waitFor(async () => expect(await received('billingDetails')).toHaveLength(1));
  act(() => navigationRef.goBack());
  await act(answerArrives);
  await settled();
  await waitFor(() => expect(isOnline()).toBe(true));
});
