import { stateAfter, type Transition } from '../../../../jest/state';
import { setSelectedAddress } from './addresses';
import {
  clearPreviousPincodeDeliverySlotsFeatureStatesBeforePincodChange,
  DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE,
  updateDeliverySlotsFeatureStateFromApiResponse,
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
  quickCheckoutSelectedShippingAddressAndId,
  resetShippingDetailsStateAction,
  SHIPPING_DETAILS_INITIAL_REDUX_STATE,
  selectClickAndCollectStore,
  setDefaultAddressForOnlyGc,
  setStoreListDialogForMobile,
  shippingDetailsApiStatus,
} from './shipping';

const home = { id: 'home' };
const failure = { paymentMode: 'UPI', timeoutError: true };
const furniture = [{ images: {}, title: 'Sofa', qty: 1 }];

test.each<Transition>([
  [
    'starting the shipping step again keeps what need not be fetched again',
    [
      shippingDetailsApiStatus(true),
      quickCheckoutSelectedShippingAddressAndId(home),
      resetShippingDetailsStateAction(),
    ],
    (state) => state.checkout.quickCheckout.shippingDetails,
    { ...SHIPPING_DETAILS_INITIAL_REDUX_STATE, shippingDetailsApiFetched: true },
  ],
  [
    'a cart that cannot be ordered is asked for again',
    [shippingDetailsApiStatus(true), disableShippingSectionAction()],
    (state) => state.checkout.quickCheckout.shippingDetails,
    { ...SHIPPING_DETAILS_INITIAL_REDUX_STATE, enableShippingSection: false },
  ],
  [
    'a cart of gift cards keeps only the address for the bill',
    [shippingDetailsApiStatus(true), hideShippingSectionAction(), setDefaultAddressForOnlyGc(home)],
    (state) => state.checkout.quickCheckout.shippingDetails,
    { ...SHIPPING_DETAILS_INITIAL_REDUX_STATE, defaultAddressForOnlyGc: home },
  ],
  [
    'choosing a store changes nothing about the home delivery or the open list',
    [
      quickCheckoutSelectedShippingAddressAndId(home),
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
    'no address is none',
    [setSelectedAddress('7'), setSelectedAddress('')],
    (state) => state.checkout.quickCheckout.quickCheckoutAddSelectSetDefaultAddress.selectedAddress,
    -1,
  ],
  [
    'another pincode drops the dates and the choice, not the furniture',
    [
      updateDeliverySlotsFeatureStateFromApiResponse({
        showDeliverySlotFeature: true,
        furnitureItems: furniture,
        deliverySlots: [{ date: 'Fri Mar 21 2025', slots: [] }],
        selectedDeliverySlotDate: 'Fri Mar 21 2025',
      }),
      clearPreviousPincodeDeliverySlotsFeatureStatesBeforePincodChange(),
    ],
    (state) => state.checkout.quickCheckout.deliverySlotsFeature,
    {
      ...DEFAULT_DELIVERY_SLOTS_FEATURE_REDUX_STATE,
      showDeliverySlotFeature: true,
      furnitureItems: furniture,
    },
  ],
  [
    'a notice knows nothing of the one before its reset',
    [
      updateQuickCheckoutHeaderNotification({ errorType: 'CartError' }),
      resetQuickCheckoutHeaderNotification(),
      updateQuickCheckoutHeaderNotification({ notifyMessage: 'Try again' }),
    ],
    (state) => state.checkout.quickCheckout.pageHeaderNotification,
    { show: true, notifyMessage: 'Try again' },
  ],
  [
    'the sheet of a failed payment stays when the drawer closes',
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
    'the drawer stays when the sheet of a failed payment closes',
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
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
