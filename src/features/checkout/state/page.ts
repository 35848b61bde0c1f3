/** State that the shipping and the payment step share, such as messages and the open drawer. */

import type { BasketNotification } from '@/features/basket/state/page';
import type { PaymentMethod } from '@/features/payment/state/paymentDetails';
import { createFlagSlice, createSliceWithActions, updateFields } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import {
  ON_AFTER_QUICK_CHECKOUT_PAGE_LOAD_SAGA,
  ON_BEFORE_QUICK_CHECKOUT_PAGE_LOAD_SAGA,
} from './actionTypes';

/**
 * Reset as a whole by `resetCommonStatesAction`, so a value that must outlive a reset of the page
 * doesn't belong here.
 */
interface CommonStates {
  paymentPageType: string;
  concept: string;
  isWalletEnabled: boolean;
  isWalletRedeemEligible: boolean;
  /** Whether the cart contains only gift cards, and the shopper has an address for the bill. */
  onlyGcWithDefaultAddressPresent: boolean;
}

/**
 * Both the starting state and the result of a reset. It is handed out by reference, so it must
 * never be changed in place.
 */
export const COMMON_STATES: CommonStates = {
  paymentPageType: '',
  concept: '',
  isWalletEnabled: false,
  isWalletRedeemEligible: false,
  onlyGcWithDefaultAddressPresent: false,
};

/**
 * The wallet action takes both wallet flags together, so that one can't be updated while the other
 * is left stale. `markAsGiftCardOrder` has no payload and can only turn its flag on. Within this
 * slice, just the reset turns it off again.
 */
export const {
  reducer: quickCheckoutCommonStatesReducer,
  actions: { updateConceptState, updateWalletAvailability, markAsGiftCardOrder, resetCommonStatesAction },
} = createSliceWithActions(COMMON_STATES, {
  updateConceptState: ['UPDATE_CONCEPT_STATE', (common, concept: string) => ({ ...common, concept })],
  updateWalletAvailability: [
    'QUICK_CHECKOUT_UPDATE_WALLET_SELECTED',
    (common, wallet: Pick<CommonStates, 'isWalletEnabled' | 'isWalletRedeemEligible'>) => ({
      ...common,
      ...wallet,
    }),
  ],
  markAsGiftCardOrder: [
    'SET_ONLY_GC_CART_DEFAULT_ADDRESS_STATE',
    (common) => ({ ...common, onlyGcWithDefaultAddressPresent: true }),
  ],
  resetCommonStatesAction: ['QUICK_CHECKOUT_RESET_COMMON_STATES', () => COMMON_STATES],
});

/**
 * The type that shows stands before the type that hides, here and in the two drawer slices below.
 * Swapping them would invert the flag.
 */
export const quickCheckoutPageShimmerReducer = createFlagSlice(
  'QUICK_CHECKOUT_SHOW_PAGE_SHIMMER',
  'QUICK_CHECKOUT_HIDE_PAGE_SHIMMER',
);
export const quickCheckoutOrderSummaryDrawerReducer = createFlagSlice(
  'QUICK_CHECKOUT_ORDER_SUMMARY_SHOW_DRAWER',
  'QUICK_CHECKOUT_ORDER_SUMMARY_HIDE_DRAWER',
);
export const quickCheckoutPriceBreakUpDrawerReducer = createFlagSlice(
  'QUICK_CHECKOUT_PRICE_BREAKUP_SHOW_DRAWER',
  'QUICK_CHECKOUT_PRICE_BREAKUP_HIDE_DRAWER',
);

/**
 * The loader is a flag and not a counter: two shows followed by one hide leave it hidden. Work
 * that overlaps must therefore agree on who hides it last.
 */
export const {
  reducer: quickCheckoutPageLoaderReducer,
  actions: { showQuickCheckoutPageLoaderAction, hideQuickCheckoutPageLoaderAction },
} = createSliceWithActions(false, {
  showQuickCheckoutPageLoaderAction: ['QUICK_CHECKOUT_SHOW_PAGE_LOADER', () => true],
  hideQuickCheckoutPageLoaderAction: ['QUICK_CHECKOUT_HIDE_PAGE_LOADER', () => false],
});

/** Whether the page shows the payment step instead of the shipping step. */
export const {
  reducer: quickCheckoutEnablePaymentSectionsReducer,
  actions: { showPaymentsSectionAction, hidePaymentsSectionAction },
} = createSliceWithActions(false, {
  showPaymentsSectionAction: ['QUICK_CHECKOUT_SHOW_PAYMENT_SECTION', () => true],
  hidePaymentsSectionAction: ['QUICK_CHECKOUT_HIDE_PAYMENT_SECTION', () => false],
});

/**
 * Each field is optional, because a notice is merged into the header state and may bring just what
 * it changes. The error tables build on this type but make the display fields mandatory, so a
 * field added here must also be set, or omitted, there.
 */
export interface CheckoutNotice {
  notifyType?: string;
  notifyMessage?: string;
  errorType?: string;
  statusCode?: string;
  /**
   * The empty text stands for no choice. It is needed beside `undefined`, because the rows of the
   * error tables must have a value for each field.
   */
  componentType?: '' | 'TWO_COLUMN' | 'SINGLE_COLUMN';
  ctaComponent?: '' | 'GO_TO_CART' | 'GO_TO_INSTORE_CART' | 'REFRESH_PAGE';
  blockPaymentsType?: string;
  /** Whether to use the rest of the response in spite of the error. */
  proceedApiResponse?: boolean;
  enablePaymentSection?: boolean;
  enableShippingSection?: boolean;
  autoClose?: boolean;
  /**
   * Merged as one value: a new `apiDetails` replaces the last one completely, and its fields
   * aren't combined.
   */
  apiDetails?: Partial<BasketNotification['apiDetails']>;
}
/**
 * `show` isn't part of `CheckoutNotice`, since the reducer sets it when a notice arrives.
 */
type HeaderNotice = CheckoutNotice & { show: boolean };

const EMPTY_NOTICE: HeaderNotice = {
  show: false,
  errorType: '',
  componentType: '',
  ctaComponent: '',
  blockPaymentsType: '',
  statusCode: '',
  notifyMessage: '',
  autoClose: true,
  apiDetails: {},
};

/**
 * A new notice is laid over the last one, so fields that it leaves out keep their values. After a
 * notice with `autoClose: false`, one that brings just a `notifyMessage` still has `autoClose:
 * false`. Resetting drops these leftovers: only `show` remains, and the other fields are then
 * undefined instead of the empty values of `EMPTY_NOTICE`. Code that reads them must accept both.
 */
export const {
  reducer: quickCheckoutHeaderNotificationReducer,
  actions: { updateQuickCheckoutHeaderNotification, resetQuickCheckoutHeaderNotification },
} = createSliceWithActions(EMPTY_NOTICE, {
  updateQuickCheckoutHeaderNotification: [
    'QUICK_CHECKOUT_ADD_HEADER_NOTIFICATION',
    (last, notice: CheckoutNotice) => ({ ...last, show: true, ...notice }),
  ],
  resetQuickCheckoutHeaderNotification: ['QUICK_CHECKOUT_RESET_HEADER_NOTIFICATION', () => ({ show: false })],
});

/**
 * The footer keeps a list, whereas the header has one notice at a time. New notices go to the end,
 * and equal ones aren't merged, so the list grows until it is reset.
 */
export const {
  reducer: quickCheckoutFooterNotificationReducer,
  actions: { resetQuickCheckoutFooterNotification },
} = createSliceWithActions([] as CheckoutNotice[], {
  addQuickCheckoutFooterNotification: [
    'QUICK_CHECKOUT_ADD_FOOTER_NOTIFICATION',
    (notices, notice: CheckoutNotice) => [...notices, notice],
  ],
  resetQuickCheckoutFooterNotification: ['QUICK_CHECKOUT_RESET_FOOTER_NOTIFICATIONS', () => []],
});

/**
 * `null` is the value before an order is stored and after a reset. It differs from an empty list
 * of items, so check for it before looping over `cartItems`.
 */
interface OrderDetails {
  cartItems: object[] | null;
  priceDetails: object | null;
  orderTotal: number;
}
const EMPTY_ORDER: OrderDetails = { cartItems: null, priceDetails: null, orderTotal: 0 };

export const {
  reducer: quickCheckoutOrderDetailsReducer,
  actions: { resetQuickCheckoutOrderDetails },
} = createSliceWithActions(EMPTY_ORDER, {
  updateQuickCheckoutOrderDetails: ['QUICK_CHECKOUT_UPDATE_ORDER_DETAILS_STATE', updateFields<OrderDetails>],
  resetQuickCheckoutOrderDetails: ['QUICK_CHECKOUT_RESET_ORDER_DETAILS_STATE', () => EMPTY_ORDER],
});

export interface PaymentMethodConfirmation {
  /** Payment method to switch to if the shopper confirms. */
  method: PaymentMethod;
}
/**
 * `showModal` puts these callbacks into the store as `data` of the drawer. Functions are lost when
 * state is turned into JSON, so this drawer can't be restored from a serialised store.
 */
export interface MobileNumberConfirmation {
  mobileNumber: string;
  handleMobileNumberReset: () => void;
  onClickOfPlaceOrder: () => void;
}

/**
 * Ties each drawer to the data that it needs. The two confirmations don't compile without their
 * `data`, while the other drawers can be opened with a type alone.
 */
type DrawerContent =
  | {
      type:
        | 'ADD_NEW_ADDRESS_DRAWER'
        | 'PRICE_BREAKUP_DRAWER'
        | 'SHOW_MWEB_DELIVERY_SLOTS_ITEMS_DRAWER'
        | 'SHOW_NET_BANKING_DROPDOW_CONTAINER';
      data?: object;
    }
  | { type: 'SHOW_CHANGE_PAY_MODE_CONFIRMATION_CONTAINER'; data: PaymentMethodConfirmation }
  | { type: 'SHOW_CONFIRM_MOBILE_NUMBER_CONTAINER'; data: MobileNumberConfirmation };
export type CheckoutDrawer = DrawerContent['type'];

/**
 * All fields are optional, so that the closed sheet can hold an empty object instead of `null`.
 */
export interface PaymentFailure {
  paymentMode?: string;
  failureEvent?: unknown;
  systemError?: boolean;
  timeoutError?: boolean;
  error?: unknown;
}

/**
 * The link between `type` and `data` from `DrawerContent` isn't kept here. A component that reads
 * `data` must check `type` and narrow the value itself.
 */
interface CheckoutModal {
  show: boolean;
  type: CheckoutDrawer | null;
  data: object | null;
  /** State of the sheet for a failed payment. It opens and closes independently of the drawer. */
  paymentFailureModal: { showPaymentFailureModal: boolean; paymentFailureData: PaymentFailure };
}
/**
 * Kept apart from the closed failure sheet, so that hiding one of the two can't close the other.
 */
const CLOSED_DRAWER = { show: false, type: null, data: null };
const CLOSED_FAILURE_SHEET = {
  paymentFailureModal: { showPaymentFailureModal: false, paymentFailureData: {} },
};
const CLOSED_MODAL: CheckoutModal = { ...CLOSED_DRAWER, ...CLOSED_FAILURE_SHEET };

/**
 * There is one drawer at a time: `showModal` replaces the type and data of an open one, and
 * nothing brings that back on closing. Missing data becomes an empty object, so `data` is `null`
 * only while the drawer is closed. `hideModal` leaves an open failure sheet alone,
 * `hidePaymentFailureModal` leaves the drawer alone, and `resetModal` closes both.
 */
export const {
  reducer: quickCheckoutModalReducer,
  actions: { showModal, hideModal, showPaymentFailureModal, hidePaymentFailureModal, resetModal },
} = createSliceWithActions(CLOSED_MODAL, {
  showModal: [
    'QUICK_CHECKOUT_SHOW_MODAL',
    (modal, { type, data = {} }: DrawerContent) => ({ ...modal, show: true, type, data }),
  ],
  hideModal: ['QUICK_CHECKOUT_HIDE_MODAL', (modal) => ({ ...modal, ...CLOSED_DRAWER })],
  showPaymentFailureModal: [
    'SHOW_PAYMENT_FAILURE_MODAL',
    (modal, paymentFailureData: PaymentFailure) => ({
      ...modal,
      paymentFailureModal: { showPaymentFailureModal: true, paymentFailureData },
    }),
  ],
  hidePaymentFailureModal: ['HIDE_PAYMENT_FAILURE_MODAL', (modal) => ({ ...modal, ...CLOSED_FAILURE_SHEET })],
  resetModal: ['QUICK_CHECKOUT_RESET_MODAL', () => CLOSED_MODAL],
});

/** Starts a new checkout, and loads its data from the backend. */
export const startNewCheckout = () => ({
  type: ON_BEFORE_QUICK_CHECKOUT_PAGE_LOAD_SAGA,
  payload: {},
});
/** Does the same as `startNewCheckout`. The checkout page dispatches this action when it opens. */
export const loadCheckoutPage = () => ({
  type: ON_AFTER_QUICK_CHECKOUT_PAGE_LOAD_SAGA,
  payload: {},
});

/**
 * The selectors below go through this function, so the place of the checkout in the store is
 * written once for them.
 */
const getQuickCheckoutState = (state: RootState) => state.checkout.quickCheckout;
export const arePaymentSectionsShown = (state: RootState) =>
  getQuickCheckoutState(state).enablePaymentSections;
/**
 * Returns the state of both the drawer and the failure sheet. `show` tells nothing about the
 * sheet, which has its own flag.
 */
export const getCheckoutModal = (state: RootState) => getQuickCheckoutState(state).modal;
export const getCommonCheckoutState = (state: RootState) => getQuickCheckoutState(state).common;
export const hasGiftCardBillingAddress = (state: RootState) =>
  getCommonCheckoutState(state).onlyGcWithDefaultAddressPresent;

/** Names under which the web shop uses this code. */
export {
  arePaymentSectionsShown as getEnablePaymentSectionsStatus,
  getCheckoutModal as getModalData,
  getCommonCheckoutState as getCommonStatesSelector,
  hasGiftCardBillingAddress as getDefaultAddressStateGC,
  loadCheckoutPage as onAfterQuickCheckoutPageLoadAction,
  markAsGiftCardOrder as setOnlyGcCartDefaultAddress,
  startNewCheckout as onBeforeQuickCheckoutPageLoadAction,
  updateWalletAvailability as updateWalletSelectedStateAction,
};
