import { legacy_createStore as createStore, type UnknownAction } from 'redux';
import { headerCartSuccess } from '@/features/basket/state/headerCart';
import { setAppliedBankOfferStateAction } from '@/features/payment/state/bankOffers';
import { updatePaymentDetailsStateAction } from '@/features/payment/state/paymentDetails';
import { createRootReducer } from '@/shell/store/reducers';
import { setStoredValues } from '../../../../jest/app';
import { storedTexts } from '../../../../jest/storage';
import { setSelectedAddressId } from './addresses';
import { updateDeliverySlots } from './deliverySlots';
import { setDeliveryAddress } from './shipping';
import { createStateManager } from './stateManager';

/** Creates a state manager for a store that records every action, and throws on actions of `failingType`. */
function createTestManager(failingType = '') {
  const store = createStore(createRootReducer());
  const dispatched: string[] = [];
  const dispatch = <Action extends UnknownAction>(action: Action) => {
    if (action.type === failingType) throw new TypeError('secret');
    const step = typeof action.payload === 'number' ? ` ${action.payload}` : '';
    dispatched.push(action.type + step);
    return store.dispatch(action);
  };
  return { manager: createStateManager({ ...store, dispatch }), dispatched, dispatch };
}

const NO_STEP = ['CHECKOUT_RESET_USER_CHECKOUT_STATE', 'ONLY_GC_CHECKOUT_UPDATE_USER_CHECKOUT_STATE 0'];
const BASKET = ['CHECKOUT_UPDATE_USER_CHECKOUT_STATE 1', 'ONLY_GC_CHECKOUT_UPDATE_USER_CHECKOUT_STATE 1'];
const SHIPPING = ['CHECKOUT_UPDATE_USER_CHECKOUT_STATE 2', 'ONLY_GC_CHECKOUT_UPDATE_USER_CHECKOUT_STATE 2'];
const PAGE = [
  'QUICK_CHECKOUT_RESET_COMMON_STATES',
  'QUICK_CHECKOUT_RESET_HEADER_NOTIFICATION',
  'QUICK_CHECKOUT_RESET_FOOTER_NOTIFICATIONS',
  'QUICK_CHECKOUT_UPDATE_RESET_SHIPPING_DETAILS_STATE',
  'QUICK_CHECKOUT_RESET_PAYMENT_DETAILS_STATE',
  'QUICK_CHECKOUT_RESET_ORDER_DETAILS_STATE',
  'QUICK_CHECKOUT_PINCODE_SERVICEABILITY_CLEAR',
  'QUICK_CHECKOUT_HIDE_PAYMENT_SECTION',
];
const CHOICES = [
  'QUICK_CHECKOUT_ADD_NEW_ADDRESS_CLEAR',
  'QUICK_CHECKOUT_UPDATE_RESET_ADD_SELECT_SET_DEFAULT_ADDRESS_STATE',
  'QUICK_CHECKOUT_RESET_MODAL',
  'QUICK_CHECKOUT_RESET_USER_CART_STATE',
  'QUICK_CHECKOUT_CHANGE_DELIVERY_MODE_CLEAR',
  'RESET_DELIVERY_SLOTS_FEATURE_STATE',
];

let logged: jest.SpyInstance;
beforeEach(() => {
  logged = jest.spyOn(console, 'error').mockImplementation();
});
afterEach(() => jest.restoreAllMocks());

test('after an error, the checkout is reset, and its step is the basket again', () => {
  const { manager, dispatched } = createTestManager();
  manager.Checkout.handleErrorRecovery();
  expect(dispatched).toEqual([
    ...NO_STEP,
    ...PAGE,
    'SHIPPING_DETAILS_HIDE_SHIPPING_SECTION_STATE',
    ...CHOICES,
    'QUICK_CHECKOUT_RESET_ENCODED_HTML',
    'RESET_BANK_OFFER_STATE',
    ...BASKET,
  ]);
  expect(manager.Checkout.getCurrentState()).toEqual({ userCheckoutState: 1, gcCheckoutState: 1 });
});

test.each([
  ['sets the concept', 'torvo', ['UPDATE_CONCEPT_STATE']],
  ['works without a concept', undefined, []],
])('the reset for the shipping step %s', (_, concept, last) => {
  const { manager, dispatched } = createTestManager();
  manager.Checkout.resetForShippingEntry(concept);
  expect(dispatched).toEqual([
    ...SHIPPING,
    ...PAGE,
    ...CHOICES,
    'CHECKOUT_UPDATE_USER_CHECKOUT_STATE 2',
    ...last,
  ]);
});

test('after an order, the cart id is removed before the store is reset', async () => {
  setStoredValues({ _kvnub: 'cart' });
  const { manager, dispatched } = createTestManager();
  const done = manager.resetAll();
  expect(dispatched).toEqual([]);
  await done;
  expect(storedTexts.has('_kvnub')).toBe(false);
  expect(dispatched).toEqual([
    'RESET',
    'RESET',
    'RESET_BASKET_DETAILS',
    'QUICK_CHECKOUT_RESET_HEADER_NOTIFICATION',
    'QUICK_CHECKOUT_RESET_FOOTER_NOTIFICATIONS',
    'QUICK_CHECKOUT_UPDATE_RESET_SHIPPING_DETAILS_STATE',
    'QUICK_CHECKOUT_RESET_PAYMENT_DETAILS_STATE',
    'QUICK_CHECKOUT_UPDATE_RESET_ADD_SELECT_SET_DEFAULT_ADDRESS_STATE',
    'QUICK_CHECKOUT_RESET_MODAL',
    'QUICK_CHECKOUT_RESET_USER_CART_STATE',
    'QUICK_CHECKOUT_RESET_COMMON_STATES',
    'QUICK_CHECKOUT_RESET_ENCODED_HTML',
    'QUICK_CHECKOUT_RESET_ORDER_DETAILS_STATE',
    'RESET_DELIVERY_SLOTS_FEATURE_STATE',
    'RESET_BANK_OFFER_STATE',
    ...NO_STEP,
  ]);
  expect(manager.Checkout.getCurrentState()).toEqual({ userCheckoutState: 0, gcCheckoutState: 0 });
});

test('the reset after an order removes all data of this order from the store', async () => {
  const { manager, dispatch } = createTestManager();
  await manager.resetAll();
  const before = manager.getGlobalState();
  dispatch(updatePaymentDetailsStateAction({ encodedHtml: '<form>', signInNumber: '9876543210' }));
  dispatch(setAppliedBankOfferStateAction({ offerKey: 'BANK10', discount: 100 }));
  dispatch(setDeliveryAddress({ id: 'home' }));
  dispatch(setSelectedAddressId('home'));
  dispatch(updateDeliverySlots({ selectedDeliverySlotDate: 'Fri Mar 21 2025' }));
  dispatch(headerCartSuccess({ totalUnitCount: 2 }));
  await manager.resetAll();
  expect(manager.getGlobalState()).toEqual(before);
});

test('if a reset fails, the next one still runs, and only the type of the error is logged', () => {
  const { manager, dispatched } = createTestManager('QUICK_CHECKOUT_RESET_MODAL');
  manager.Checkout.handleErrorRecovery();
  expect(dispatched.slice(-3)).toEqual([
    'QUICK_CHECKOUT_UPDATE_RESET_ADD_SELECT_SET_DEFAULT_ADDRESS_STATE',
    ...BASKET,
  ]);
  expect(logged.mock.calls).toEqual([
    ['[StateManager.Checkout] Failed during complete checkout flow reset:', 'TypeError'],
  ]);
});

test('completing an order throws if the reset fails', async () => {
  const { manager } = createTestManager('QUICK_CHECKOUT_RESET_MODAL');
  await expect(manager.Checkout.handleOrderCompletion()).rejects.toThrow(TypeError);
  expect(logged.mock.calls.map(([text]) => text)).toEqual([
    '[StateManager.Checkout] Failed to reset checkout page state:',
    '[StateManager.Checkout] Failed during order completion cleanup:',
  ]);
});

test('the log of the global state contains only the names of its slices', () => {
  const log = jest.spyOn(console, 'log').mockImplementation();
  const { manager } = createTestManager();
  expect(manager.logGlobalState()).toBe(manager.getGlobalState());
  expect(log).toHaveBeenCalledWith('[StateManager] Global state:', expect.arrayContaining(['tokenReducer']));
});
