/** What is forgotten when a checkout begins anew, and what when an order is done. */
import { resetBasketDetailsState } from '@/features/basket/state/cart';
import { resetCartDetailsState, resetCartInfoState } from '@/features/basket/state/headerCart';
import { resetAppliedBankOfferStateAction } from '@/features/payment/state/bankOffers';
import {
  resetEncodedHtmlAction,
  resetPaymentDetailsStateAction,
} from '@/features/payment/state/paymentDetails';
import { RESET_CHECKOUT_PAGE_STATE } from './actionTypes';
import {
  clearChangeDeliveryMode,
  quickCheckoutAddNewAddressClear,
  quickCheckoutPincodeServiceabilityClear,
  resetAddSelectSetDefaultAddressState,
} from './addresses';
import { resetCartDataAction } from './cart';
import { resetDeliverySlotsFeatureState } from './deliverySlots';
import {
  hidePaymentsSectionAction,
  resetCommonStatesAction,
  resetModal,
  resetQuickCheckoutFooterNotification,
  resetQuickCheckoutHeaderNotification,
  resetQuickCheckoutOrderDetails,
} from './page';
import { resetShippingDetailsStateAction } from './shipping';
import { resetUserCheckoutStateAction, updateGcCheckoutStateAction } from './steps';

export const PAGE_RESETS = [
  resetCommonStatesAction(),
  resetQuickCheckoutHeaderNotification(),
  resetQuickCheckoutFooterNotification(),
  resetShippingDetailsStateAction(),
  resetPaymentDetailsStateAction(),
  resetQuickCheckoutOrderDetails(),
  quickCheckoutPincodeServiceabilityClear(),
  hidePaymentsSectionAction(),
];
export const CHOICE_RESETS = [
  quickCheckoutAddNewAddressClear(),
  resetAddSelectSetDefaultAddressState(),
  resetModal(),
  resetCartDataAction(),
  clearChangeDeliveryMode(),
  resetDeliverySlotsFeatureState(),
];
export const STEP_RESETS = [resetUserCheckoutStateAction(), updateGcCheckoutStateAction(0)];

/** Forgets a basket that has become an order. */
export const resetCheckoutPageStateAction = () => ({ type: RESET_CHECKOUT_PAGE_STATE });
/** The cart's id goes with them. */
export const AFTER_ORDER_RESETS = [
  resetCartInfoState(),
  resetCartDetailsState(),
  resetBasketDetailsState(),
  resetQuickCheckoutHeaderNotification(),
  resetQuickCheckoutFooterNotification(),
  resetShippingDetailsStateAction(),
  resetPaymentDetailsStateAction(),
  resetAddSelectSetDefaultAddressState(),
  resetModal(),
  resetCartDataAction(),
  resetCommonStatesAction(),
  resetEncodedHtmlAction(),
  resetQuickCheckoutOrderDetails(),
  resetDeliverySlotsFeatureState(),
  resetAppliedBankOfferStateAction(),
  ...STEP_RESETS,
];
