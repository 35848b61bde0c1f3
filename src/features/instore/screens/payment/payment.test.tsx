/** A payment in a store, from the basket to the order. */
import { BUILD_CONCEPT } from 'build:concept';
import { StackActions, useRoute } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Linking } from 'react-native';
import QuickCheckout from '@/features/checkout/screens/page/QuickCheckout';
import { getCheckoutCartId, getCheckoutTotal } from '@/features/checkout/state/cart';
import { getCheckoutStep } from '@/features/checkout/state/steps';
import ThankYou from '@/features/payment/screens/confirmation/ThankYou';
import { Loader } from '@/services/alerts/loader';
import { fetchUrl } from '@/services/http';
import { navigationRef } from '@/services/navigation/navigation';
import { getReceivedRequests, resetAppAndSandbox, simulateFault } from '../../../../../jest/app';
import { inStockCodes, signInWithBasket } from '../../../../../jest/basket';
import { holdResponse } from '../../../../../jest/holdResponse';
import {
  setShopperPosition,
  signInWithInstoreBasket,
  storeWithSelfCheckout,
} from '../../../../../jest/instore';
import { getButton, waitForPaymentPage } from '../../../../../jest/paymentPage';
import { openRoute } from '../../../../../jest/route';
import { createBarcode } from '../../../../../sandbox/catalogue/barcodes';
import { carryBags } from '../../../../../sandbox/catalogue/unlisted';
import { sandboxData } from '../../../../../sandbox/sandboxData';
import { BANK_PAGE } from '../../../../../sandbox/services/bank';
import { reloadInstoreBillingDetails } from '../../state/paymentRequests';
import { instoreCartTotalCount } from '../../state/selectors';
import BasketPage from '../basket/BasketPage';
import Scan from '../scan/Scan';

const PAGES: Readonly<Record<string, ComponentType>> = { Cart: BasketPage, Scan, QuickCheckout, ThankYou };
function Page() {
  const Shown = PAGES[useRoute().name];
  return Shown && <Shown />;
}

const [product = '', otherProduct = ''] = inStockCodes;
const getRouteName = () => navigationRef.getCurrentRoute()?.name;

const press = async (name: string | RegExp) => fireEvent.press(await screen.findByRole('button', { name }));

async function openBasket() {
  await resetAppAndSandbox();
  const cart = signInWithInstoreBasket([[product, 3]]);
  const app = await openRoute('Cart', { query: { iS: 'true' } }, Page);
  await app.restored;
  act(() => void app.store.dispatch({ type: 'USER_REQUEST_FULFILLED', payload: { uid: cart.owner?.uid } }));
  return { ...app, cart, total: () => getCheckoutTotal(app.store.getState()) };
}

async function proceed(...faults: Parameters<typeof simulateFault>[0][]) {
  const app = await openBasket();
  for (const each of faults) await simulateFault(each);
  await press('PROCEED');
  await press('Skip');
  await waitFor(() => expect(getRouteName()).toBe('QuickCheckout'));
  return app;
}

const tap = async (name: string | RegExp) => {
  fireEvent.press(getButton(name));
  await waitForPaymentPage();
};
/** Approves the payment in the shopper's UPI app. */
const approvePayment = (link = '') => {
  const payment = new URL(link).searchParams;
  return fetchUrl(`${BANK_PAGE}?txnid=${payment.get('tr')}&amount=${payment.get('am')}`, {
    method: 'POST',
  });
};
const enterText = (id: string, text: string) =>
  fireEvent.changeText(screen.getByTestId(`PAYMENT_${id}_FIELD`), text);

test('a basket with a coupon and a carry bag is paid with points, a gift card and a UPI app', async () => {
  const { store, total, cart } = await openBasket();
  await press('Scan');
  fireEvent(await screen.findByTestId('camera'), 'barcodeScanned', { data: createBarcode(otherProduct) });
  await press('GO TO BASKET');
  await press(/^Offers & Coupons/);
  fireEvent.changeText(await screen.findByLabelText('Enter voucher code'), 'SORRY50');
  await press('Apply');
  await press('OKAY');
  await press('PROCEED');
  fireEvent.press((await screen.findAllByRole('checkbox'))[0] as never);
  await press('Add & Proceed');
  await waitFor(() => expect(getRouteName()).toBe('QuickCheckout'));
  screen.getByText('(2/2)');
  expect(screen.queryByRole('button', { name: /^(EMI|Cash|Pay Later)/ })).toBeNull();
  const originalTotal = total();

  await tap(/^Kelvara Reward Points/);
  enterText('KVZ_USERKVZPOINTS', '150');
  await tap('Apply');
  expect(total()).toBe(originalTotal - 90);
  await tap('Have a Gift Card?');
  enterText('GIFTCARD_CARDNUMBER', '6003510000004821');
  enterText('GIFTCARD_PINNUMBER', '123456');
  await tap('APPLY');
  expect(total()).toBe(originalTotal - 590);
  fireEvent.press(screen.getByTestId('quick_checkout_bottom_section_price_details_details_button'));
  const rows = within(screen.getByTestId('quick_checkout_drawer_price_breakup'))
    .getAllByText(/^(- )?₹/)
    .map(({ props }) => Number([props.children].flat().join('').replace(/[₹ ]/g, '')));
  expect(rows.pop()).toBe(rows.reduce((sum, amount) => sum + amount));
  await tap('Hide');

  await tap(/^UPI/);
  expect(getButton('PAY NOW')).toBeDisabled();
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  jest.spyOn(Linking, 'openURL').mockImplementationOnce(async (link) => {
    expect(Number(new URL(link).searchParams.get('am'))).toBe(originalTotal - 590);
    await approvePayment(link);
  });
  await tap('PAY NOW');
  await screen.findByText(`5${cart.code}`);
  const [bag] = carryBags.filter(({ concept }) => concept === BUILD_CONCEPT);
  const productCodes = [product, otherProduct, bag?.code];
  expect(sandboxData.shoppers[0]?.orders[0]).toMatchObject({
    visitedStoreCode: storeWithSelfCheckout.code,
    payMode: 'UPI',
    voucherCodes: ['SORRY50'],
    entries: productCodes.map((code) => ({ code })),
  });
  expect(instoreCartTotalCount(store.getState())).toBe(0);
});

test("while the UPI app is open, the basket can't be changed or paid again", async () => {
  const { cart } = await proceed();
  await tap(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValueOnce(true);
  fireEvent.press(getButton('PAY NOW'));
  await waitFor(() => expect(openURL).toHaveBeenCalled());
  await waitFor(() => expect(Loader.getLoadingState()).toBe(false));
  expect(getButton('PAY NOW')).toBeDisabled();
  expect(screen.queryByRole('button', { name: /^Net Banking/ })).toBeNull();
  act(() => navigationRef.goBack());
  await waitFor(() => expect(getRouteName()).toBe('Cart'));
  expect(getButton('PROCEED')).toBeDisabled();
  expect(screen.queryByRole('button', { name: 'Remove' })).toBeNull();
  expect(screen.queryByRole('button', { name: 'Scan' })).toBeNull();

  await approvePayment(openURL.mock.lastCall?.[0]);
  await screen.findByText(`5${cart.code}`, {}, { timeout: 10_000 });
});

test.each([
  ['home', () => navigationRef.navigate('UberHome'), 'UberHome'],
  ['to the online basket', () => navigationRef.dispatch(StackActions.replace('Cart')), 'Cart'],
])("the payment doesn't open if the shopper has gone %s in the meantime", async (_, leave, page) => {
  await openBasket();
  const releaseResponse = holdResponse('billingDetails');
  await press('PROCEED');
  await press('Skip');
  await waitFor(async () => expect(await getReceivedRequests('billingDetails')).toHaveLength(1));
  act(leave);
  await act(releaseResponse);
  await waitForPaymentPage();
  expect(getRouteName()).toBe(page);
});

test('the billing details can be loaded again after an error', async () => {
  await proceed({ match: 'billingDetails', status: 500 });
  screen.getByText('Oops! something went wrong! Please try again later.');
  expect(screen.queryByRole('button', { name: 'PAY NOW' })).toBeNull();
  await tap('Try again');
  screen.getByText('Payment methods');
  expect(screen.queryByText(/^Oops/)).toBeNull();
});

const limitError = { globalErrors: [{ statusCode: 'credit_threshold_exceed', params: [5000] }] };
const soldOutError = { ...limitError, cartEntryErrors: { 0: { statusCode: 'product.lowstock.error.msg' } } };
const ORDER = 'createPendingPaymentTransaction';

test.each([
  [
    'a total above the limit of one payment method',
    'billingDetails',
    limitError,
    /below ₹5000 amount/,
    ['Go to basket'],
    true,
  ],
  ['a sold-out product', 'billingDetails', soldOutError, /out of stock/, ['Go to basket'], false],
  ['an order above the limit of one payment method', ORDER, limitError, /below ₹5000 amount/, [], true],
  ['an order with a sold-out product', ORDER, soldOutError, /out of stock/, ['Go to basket'], true],
  ['an order with an unknown error', ORDER, { globalErrors: [{}] }, /technical issues/, ['Try again'], true],
])(
  'a notice explains %s, and shows what the shopper can do',
  async (_, match, cartErrors, message, expectedButtons, isPayable) => {
    const { store } = await proceed();
    const [{ url = '', headers = {} } = {}] = await getReceivedRequests('billingDetails');
    const bill = await (await fetchUrl(url, { headers })).json();
    bill.result.cartValidationResponse = cartErrors;
    await simulateFault({ match, status: 200, body: bill });
    if (match === ORDER) {
      await tap(/^UPI/);
      fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
      await tap('PAY NOW');
    } else {
      act(() => void store.dispatch(reloadInstoreBillingDetails()));
      await waitForPaymentPage();
    }
    screen.getByText(message);
    const links = screen.queryAllByText(/^(Go to basket|Try again)$/);
    expect(links.map(({ props }) => props.children)).toEqual(expectedButtons);
    expect(screen.queryByText('Payment methods') !== null).toBe(isPayable);
  },
);

test('the total stays the same if the backend rejects the reward points', async () => {
  const { total } = await proceed({ match: 'redeemPoints', status: 400 });
  const originalTotal = total();
  await tap(/^Kelvara Reward Points/);
  enterText('KVZ_USERKVZPOINTS', '150');
  await tap('Apply');
  screen.getByText('Oops! something went wrong! Please try again later.');
  expect(total()).toBe(originalTotal);
});

test('a tap on PAY NOW is ignored while reward points are being applied', async () => {
  const { total } = await proceed();
  const originalTotal = total();
  await tap(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  await tap(/^Kelvara Reward Points/);
  enterText('KVZ_USERKVZPOINTS', '150');
  fireEvent.press(getButton('Apply'));
  fireEvent.press(getButton('PAY NOW'));
  await waitForPaymentPage();
  expect(total()).toBe(originalTotal - 90);
  expect(await getReceivedRequests('createPendingPaymentTransaction')).toEqual([]);
});

test('if the shopper leaves the store before they pay, they can only go back to the basket', async () => {
  const { store } = await proceed();
  await tap(/^UPI/);
  fireEvent.press(await screen.findByRole('radio', { name: /Google pay/ }));
  setShopperPosition({ latitude: 0, longitude: 0 });
  await tap('PAY NOW');
  screen.getByText(/^You seem to be far away from store/);
  expect(screen.queryByText('Payment methods')).toBeNull();
  await tap('Go to basket');
  expect(getRouteName()).toBe('Cart');
  // The next checkout starts at its first step.
  expect(getCheckoutStep(store.getState())).toBe(1);
});

test("an online checkout keeps its own cart if a store's basket is opened above it", async () => {
  await resetAppAndSandbox();
  const online = signInWithBasket([[product, 1]]);
  signInWithInstoreBasket([[product, 3]]);
  const app = await openRoute('QuickCheckout', {}, Page);
  await app.restored;
  await waitForPaymentPage();
  const isOnline = () => getCheckoutCartId(app.store.getState()) === online.code;
  expect(isOnline()).toBe(true);
  act(() => navigationRef.dispatch(StackActions.push('Cart', { query: { iS: 'true' } })));
  const releaseResponse = holdResponse('billingDetails');
  await press('PROCEED');
  await press('Skip');
  await waitFor(async () => expect(await getReceivedRequests('billingDetails')).toHaveLength(1));
  act(() => navigationRef.goBack());
  await act(releaseResponse);
  await waitForPaymentPage();
  await waitFor(() => expect(isOnline()).toBe(true));
});
