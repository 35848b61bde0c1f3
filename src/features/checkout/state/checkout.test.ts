/*
 * Checks how the checkout's slices react to sequences of actions, especially what a reset keeps
 * and what it clears. Every case is a table row with a title, the actions in dispatch order, a
 * selector for the part of the state to inspect, and the expected value. One shared test body at
 * the end runs the rows. Expected values are mostly built by spreading a slice's initial state, so
 * a row names just the fields that should differ from it.
 */
import { getStateAfter, type Transition } from '../../../../jest/state';
import { setSelectedAddressId } from './addresses';
import {
  clearDeliverySlots,
  DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE,
  updateDeliverySlots,
} from './deliverySlots';
import {
  hideModal,
  hidePaymentFailureModal,
  resetQuickCheckoutHeaderNotification,
  showModal,
  showPaymentFailureModal,
  updateQuickCheckoutHeaderNotification,
} from './page';
import {
  disableShippingSectionAction,
  hideShippingSectionAction,
  resetShippingDetailsStateAction,
  SHIPPING_DETAILS_INITIAL_REDUX_STATE,
  selectClickAndCollectStore,
  setDeliveryAddress,
  setGiftCardBillingAddress,
  setShippingDetailsFetched,
  setStoreListDialogForMobile,
} from './shipping';

/**
 * An id is enough here: `setDeliveryAddress` is expected to store it as the selected id and to
 * keep the object itself as the selected address.
 */
const home = { id: 'home' };
const failure = { paymentMode: 'UPI', timeoutError: true };
/**
 * Must still be there after `clearDeliverySlots`, since the furniture depends on the cart and not
 * on the pincode.
 */
const furniture = [{ images: {}, title: 'Sofa', qty: 1 }];

// The earlier actions of a row put something in the state that the last one has to keep or remove.
// For example, '7' is selected before the empty id, which the reducer turns into -1 through `id ||
// -1`; without that first step the initial -1 would pass unnoticed. The drawer and the payment
// failure sheet share one slice, so they are closed in both combinations: hiding the drawer sets
// its type and data to null, while hiding the sheet empties its data to {}.
test.each<Transition>([
  [
    'after a reset of the shipping step, its details still count as loaded',
    [setShippingDetailsFetched(true), setDeliveryAddress(home), resetShippingDetailsStateAction()],
    (state) => state.checkout.quickCheckout.shippingDetails,
    { ...SHIPPING_DETAILS_INITIAL_REDUX_STATE, shippingDetailsApiFetched: true },
  ],
  [
    'after the shipping step is disabled, its details no longer count as loaded',
    [setShippingDetailsFetched(true), disableShippingSectionAction()],
    (state) => state.checkout.quickCheckout.shippingDetails,
    { ...SHIPPING_DETAILS_INITIAL_REDUX_STATE, enableShippingSection: false },
  ],
  [
    'the billing address of a gift-card order replaces all other data of the shipping step',
    [setShippingDetailsFetched(true), hideShippingSectionAction(), setGiftCardBillingAddress(home)],
    (state) => state.checkout.quickCheckout.shippingDetails,
    { ...SHIPPING_DETAILS_INITIAL_REDUX_STATE, defaultAddressForOnlyGc: home },
  ],
  [
    'selecting a store keeps the selected address and leaves the store list open',
    [
      setDeliveryAddress(home),
      setStoreListDialogForMobile(true),
      selectClickAndCollectStore({ selectedStoreAddressId: 'S1' }),
    ],
    ({ checkout }) => checkout.quickCheckout.shippingDetails,
    {
      ...SHIPPING_DETAILS_INITIAL_REDUX_STATE,
      homeDelivery: {
        ...SHIPPING_DETAILS_INITIAL_REDUX_STATE.homeDelivery,
        selectedShippingAddressId: 'home',
        selectedShippingAddress: home,
      },
      clickAndCollect: {
        ...SHIPPING_DETAILS_INITIAL_REDUX_STATE.clickAndCollect,
        showStoreListDialogForMobile: true,
        selectedStoreAddressId: 'S1',
      },
    },
  ],
  [
    'selecting an empty id deselects the address',
    [setSelectedAddressId('7'), setSelectedAddressId('')],
    (state) => state.checkout.quickCheckout.quickCheckoutAddSelectSetDefaultAddress.selectedAddress,
    -1,
  ],
  [
    'a new pincode clears the delivery days and the selected day, but not the furniture',
    [
      updateDeliverySlots({
        showDeliverySlotFeature: true,
        furnitureItems: furniture,
        deliverySlots: [{ date: 'Fri Mar 21 2025', slots: [] }],
        selectedDeliverySlotDate: 'Fri Mar 21 2025',
      }),
      clearDeliverySlots(),
    ],
    (state) => state.checkout.quickCheckout.deliverySlotsFeature,
    {
      ...DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE,
      showDeliverySlotFeature: true,
      furnitureItems: furniture,
    },
  ],
  [
    'after a reset, a new message contains no fields of the previous one',
    [
      updateQuickCheckoutHeaderNotification({ errorType: 'CartError' }),
      resetQuickCheckoutHeaderNotification(),
      updateQuickCheckoutHeaderNotification({ notifyMessage: 'Try again' }),
    ],
    (state) => state.checkout.quickCheckout.pageHeaderNotification,
    { show: true, notifyMessage: 'Try again' },
  ],
  [
    'the sheet of a failed payment stays open when the drawer closes',
    [showModal({ type: 'PRICE_BREAKUP_DRAWER' }), showPaymentFailureModal(failure), hideModal()],
    (state) => state.checkout.quickCheckout.modal,
    {
      show: false,
      type: null,
      data: null,
      paymentFailureModal: { showPaymentFailureModal: true, paymentFailureData: failure },
    },
  ],
  [
    'the drawer stays open when the sheet of a failed payment closes',
    [
      showModal({ type: 'PRICE_BREAKUP_DRAWER' }),
      showPaymentFailureModal(failure),
      hidePaymentFailureModal(),
    ],
    (state) => state.checkout.quickCheckout.modal,
    {
      show: true,
      type: 'PRICE_BREAKUP_DRAWER',
      data: {},
      paymentFailureModal: { showPaymentFailureModal: false, paymentFailureData: {} },
    },
  ],
])('%s', (_, actions, select, expected) => {
  // `toEqual` compares nested content, not identity, so a leftover field with a defined value
  // fails the row, such as an old `errorType` in the header message. A key whose value is
  // undefined counts as absent.
  expect(select(getStateAfter(...actions))).toEqual(expected);
});
