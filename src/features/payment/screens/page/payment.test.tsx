/** The last step before the order, as a shopper meets it. */

import { act, fireEvent, screen } from '@testing-library/react-native';
import type { UnknownAction } from 'redux';
import { updateCartDetailsFromHeaderCartSaga } from '@/features/basket/state/cart';
import { fetchBillingDetailsForShippingAddressAction } from '@/features/checkout/state/billingRequest';
import {
  getTotalPriceSelector,
  updateCartDataOnChangeOfPaymentModeAction,
} from '@/features/checkout/state/cart';
import {
  hidePaymentsSectionAction,
  showModal,
  showPaymentFailureModal,
  showPaymentsSectionAction,
} from '@/features/checkout/state/page';
import { alertChannel } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { fault, received } from '../../../../../jest/app';
import { hold } from '../../../../../jest/hold';
import { button, openPayment, settled } from '../../../../../jest/paymentPage';
import { sumsOf } from '../../../../../sandbox/business/basket';
import { idOf } from '../../../../../sandbox/business/giftCards';
import { GIFT_CARD_PIN } from '../../../../../sandbox/giftCards';
import { world } from '../../../../../sandbox/world';
import { applyGiftCard, removeGiftCardRequestAction } from '../../state/giftCards';
import {
  type PaymentDetails,
  updatePaymentDetailsStateAction,
  ZERO_COST_INITIAL_REDUX_STATE,
} from '../../state/paymentDetails';
import { getSelectedPaymentMethodSelector } from '../../state/selectors';
import { createOrderAction } from '../../state/transactionRequest';

const CHANGE = 'changePayMode';
const ON_DELIVERY = /^Cash On Delivery/;
const payModes = async () =>
  (await received(CHANGE)).map(({ body }) => new URLSearchParams(body).get('payMode'));

test('paid at the door, the order costs what the button stands beside, and waits for a promise to be there', async () => {
  const { store } = await openPayment();
  const total = getTotalPriceSelector(store.getState());
  fireEvent.press(button(ON_DELIVERY));
  expect(Loader.getLoadingState()).toBe(true);
  await screen.findByText(/additional charge of ₹39/);
  expect(getTotalPriceSelector(store.getState())).toBe(total + 39);
  expect(await payModes()).toEqual(['COD_PAYMENT_MODE']);

  expect(button('PLACE ORDER')).toBeDisabled();
  const promise = screen.getByRole('checkbox', { name: /^Kindly be available/ });
  fireEvent.press(promise);
  expect(button('PLACE ORDER')).toBeEnabled();
  fireEvent.press(promise);
  expect(button('PLACE ORDER')).toBeDisabled();
  fireEvent.press(promise);

  fireEvent.press(button('PLACE ORDER'));
  expect(Loader.getLoadingState()).toBe(true);
  await settled();
  expect(await received('preparePaymentTransactionRequest')).toHaveLength(1);
});

test('offers that come once the shopper has opened the order summary stand below it', async () => {
  const offersCome = hold('offers/bank');
  const { store } = await openPayment();
  act(() => void store.dispatch(updateCartDetailsFromHeaderCartSaga({ totalUnitCount: 1 })));
  fireEvent(screen.getByText('Order summary'), 'startShouldSetResponderCapture');
  await act(offersCome);
  await screen.findByText('Bank Offers');
  const titles = screen.getAllByText(/^(Bank Offers|Order summary)$/);
  expect(titles.map(({ props }) => props.children)).toEqual(['Order summary', 'Bank Offers']);
});

test('an open method and a closed one take no taps', async () => {
  const { store } = await openPayment();
  fireEvent.press(button(/^Credit/));
  const methods = store.getState().checkout.quickCheckout.paymentDetails.supportedPaymentMethods;
  const supportedPaymentMethods = methods.map((method) => ({ ...method, enabled: false }));
  act(() => void store.dispatch(updatePaymentDetailsStateAction({ supportedPaymentMethods })));
  fireEvent.press(button(ON_DELIVERY));
  expect(Loader.getLoadingState()).toBe(false);
  expect(await payModes()).toEqual([]);
});

const problem = (statusCode: string) => ({ cartValidationResponse: { globalErrors: [{ statusCode }] } });

test.each<[what: string, Parameters<typeof fault>[0], code: string, way: string]>([
  ['a refusal', { match: CHANGE, status: 200, body: { status: 'FAILED', message: 'no' } }, 'QP-VL-39', 'OK'],
  ['a cart with a fault', { match: CHANGE, status: 200, body: problem('x') }, 'QP-VL-39', 'Go to Cart'],
  ['a lost line', { match: CHANGE, drop: 'before' }, 'QP-NE-01', 'Go to Cart'],
  ['an unknown address', { match: CHANGE, status: 404 }, 'QP-NE-01', 'Go to Cart'],
])('after %s the method stays as it was, and the shopper hears why', async (_what, refusal, code, way) => {
  const { store } = await openPayment();
  await fault(refusal);
  fireEvent.press(button(ON_DELIVERY));
  await settled();
  expect(alertChannel.get().currentAlert).toMatchObject({
    message: expect.stringContaining(code),
    buttons: [{ text: way }],
  });
  expect(getSelectedPaymentMethodSelector(store.getState())).toBe('PAY_BY_CARD');
});

test.each<[why: string, Partial<PaymentDetails>, asked: string]>([
  ['a cart still reckoned for the door', { selectedPaymentMode: 'COD_PAYMENT_MODE' }, 'CREDIT_CARD'],
  [
    'instalments that nobody has asked for',
    { selectedPaymentMethod: 'EMI', selectedPaymentMode: 'EMI' },
    'EMI',
  ],
])('%s: the page asks for the method in view by itself, once', async (_why, details, asked) => {
  const { store } = await openPayment();
  act(() => {
    store.dispatch(hidePaymentsSectionAction());
    store.dispatch(updatePaymentDetailsStateAction(details));
  });
  act(() => void store.dispatch(showPaymentsSectionAction()));
  await settled();
  expect(await payModes()).toEqual([asked]);
});

const ALL = { cardNumber: '6003510000004839', pin: GIFT_CARD_PIN };
const COVER = applyGiftCard(ALL);
const UNCOVER = removeGiftCardRequestAction({ giftCardPId: idOf({ number: ALL.cardNumber }) });

/** By the step's own Back, and on again. */
async function leaveAndReturn({ store }: Awaited<ReturnType<typeof openPayment>>) {
  act(() => void store.dispatch(hidePaymentsSectionAction()));
  act(() => void store.dispatch(fetchBillingDetailsForShippingAddressAction()));
  await settled();
}

test.each<[chosen: RegExp, leaves: boolean, offered: string[] | undefined, asked: string[], shows: RegExp]>([
  [ON_DELIVERY, true, undefined, ['CREDIT_CARD'], /^PAY NOW/],
  [ON_DELIVERY, false, undefined, [], /^PLACE ORDER/],
  [/^EMI/, false, undefined, ['EMI'], /^Choose your bank/],
  [/^Pay Later/, true, ['BNPL'], ['BNPL'], /^LazyPay/],
])(
  '%s, a gift card that covers all, left meanwhile: %s: once it is taken off, the cart is reckoned for what is open',
  async (chosen, leaves, offered, asked, shows) => {
    const app = await openPayment(3, 3);
    const { store } = app;
    const change = async (action: UnknownAction) => {
      act(() => void store.dispatch(action));
      await settled();
    };
    if (!offered) fireEvent.press(button(chosen));
    await settled();
    world.payModes = offered;
    await change(COVER);
    expect(getTotalPriceSelector(store.getState())).toBe(0);
    if (leaves) await leaveAndReturn(app);
    const before = (await received(CHANGE)).length;
    await change(UNCOVER);
    expect((await payModes()).slice(before)).toEqual(asked);
    expect(alertChannel.get().currentAlert).toBeNull();
    screen.getByText(shows);
    const [cart] = world.carts;
    expect(getTotalPriceSelector(store.getState())).toBe(
      cart && sumsOf(cart.entries, cart.owner, cart).total,
    );
  },
);

test('cash that another phone has taken off the basket is charged again, and promised again', async () => {
  const { store } = await openPayment();
  fireEvent.press(button(ON_DELIVERY));
  await settled();
  const total = getTotalPriceSelector(store.getState());
  const [cart] = world.carts;
  if (cart) cart.payMode = undefined;
  const promise = () => screen.getByRole('checkbox', { name: /^Kindly be available/ });
  fireEvent.press(promise());
  fireEvent.press(button('PLACE ORDER'));
  await settled();
  expect(alertChannel.get().currentAlert?.title).toBe('Your basket has changed');
  expect(getTotalPriceSelector(store.getState())).toBe(total);
  expect(promise()).not.toBeChecked();
  fireEvent.press(promise());
  expect(button('PLACE ORDER')).toBeEnabled();
});

test('where the way to pay could not be asked for, the shopper stays, and a tap on the open one asks again', async () => {
  const { store } = await openPayment(3, 3);
  fireEvent.press(button(/^EMI/));
  await settled();
  await fault({ match: CHANGE, status: 500 });
  fireEvent.press(screen.getByRole('checkbox', { name: /^Use My Credits/ }));
  await settled();
  expect(alertChannel.get().currentAlert).toMatchObject({ buttons: [{ text: 'OK' }] });
  const plans = () => store.getState().checkout.quickCheckout.paymentDetails.emiDetails.bankList.length;
  expect(plans()).toBe(0);
  fireEvent.press(button(/^EMI(?! duration)/));
  await settled();
  expect(plans()).toBeGreaterThan(0);
});

test('a failed payment leads back to the methods, with the one in view set up afresh', async () => {
  const { store } = await openPayment();
  Loader.show();
  act(() => void store.dispatch(showPaymentFailureModal({})));
  screen.getByText('Payment failed');
  expect(Loader.getLoadingState()).toBe(false);
  fireEvent.press(button('Try other methods'));
  await settled();
  expect(await payModes()).toEqual(['CREDIT_CARD']);
});

test('only a YES changes the way to pay, and only a confirmed number is sent what is to be paid', async () => {
  const { store } = await openPayment();
  const ask = (question: Parameters<typeof showModal>[0]) =>
    act(() => void store.dispatch(showModal(question)));
  for (const [answer, asked] of [
    ['NO, CANCEL', []],
    ['Close', []],
    ['YES, CONFIRM', ['COD_PAYMENT_MODE']],
  ] as const) {
    ask({ type: 'SHOW_CHANGE_PAY_MODE_CONFIRMATION_CONTAINER', data: { method: 'COD_PAYMENT_MODE' } });
    fireEvent.press(button(answer));
    expect(screen.queryByText('Switch Payment Method ?')).toBeNull();
    await settled();
    expect(await payModes()).toEqual(asked);
  }

  const handleMobileNumberReset = jest.fn();
  const onClickOfPlaceOrder = () => store.dispatch(createOrderAction());
  const data = { mobileNumber: '9876543210', handleMobileNumberReset, onClickOfPlaceOrder };
  ask({ type: 'SHOW_CONFIRM_MOBILE_NUMBER_CONTAINER', data });
  screen.getByText('9876543210');
  fireEvent.press(button('RESET'));
  expect(handleMobileNumberReset).toHaveBeenCalled();
  fireEvent.press(button('CONFIRM & SEND SMS'));
  expect(screen.queryByText('Confirm Mobile Number')).toBeNull();
  await settled();
  expect(await received('preparePaymentTransactionRequest')).toHaveLength(1);
});

type Actions = NonNullable<PaymentDetails['fraudProfile']>['ruleActions'];
test.each<[actions: Actions, isTold: boolean]>([
  [undefined, false],
  [[{ key: 'PREVENT_RETURNS', value: { value: 1 } }], false],
  [[{ key: 'OPEN_BOX_CHARGES', value: { value: 0 } }], false],
  [[{ key: 'OPEN_BOX_CHARGES', value: { value: 1 } }], true],
])('%j: whoever pays for returns is told: %s', async (ruleActions, isTold) => {
  const { store } = await openPayment();
  act(() => void store.dispatch(updatePaymentDetailsStateAction({ fraudProfile: { ruleActions } })));
  expect(!!screen.queryByText(/return handling fee/)).toBe(isTold);
});

test('above the total stands what a bank takes off it, and that an order paid for already only needs placing', async () => {
  const { store } = await openPayment();
  const takeOff = (bankOfferDiscount: number) =>
    act(() => void store.dispatch(updateCartDataOnChangeOfPaymentModeAction({ bankOfferDiscount })));
  takeOff(150);
  screen.getByText('Instant Bank offer ₹150 applied successfully');
  takeOff(0);
  screen.getByText('Instant Bank offer ₹150 removed successfully');
  takeOff(90);
  screen.getByText('Instant Bank offer ₹90 applied successfully');

  const zeroCostDetails = { ...ZERO_COST_INITIAL_REDUX_STATE, enabled: true };
  // An account that was to be linked no longer has to be.
  const paymentData = { linkAndPay: true };
  act(() => void store.dispatch(updatePaymentDetailsStateAction({ zeroCostDetails, paymentData })));
  screen.getByText('Congratulations ! Just 1 step to go.');
  expect(button('PLACE ORDER')).toBeEnabled();
});
