/** Actions that reset the store when a checkout starts, and after an order. */
import { resetBasketDetailsState } from '@/features/basket/state/cart';
import { resetCartIds, resetHeaderCart } from '@/features/basket/state/headerCart';
import { resetAppliedBankOfferStateAction } from '@/features/payment/state/bankOffers';
import {
  resetEncodedHtmlAction,
  resetPaymentDetailsStateAction,
} from '@/features/payment/state/paymentDetails';
import { RESET_CHECKOUT_PAGE_STATE } from './actionTypes';
import {
  clearDeliveryModeRequest,
  clearNewCheckoutAddress,
  clearPincodeServiceability,
  resetAddressChoice,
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
import { resetCheckoutStep, updateGiftCardStep } from './steps';

/** Actions that clear the shipping step, the payment step and the messages of the checkout page. */
export const PAGE_RESETS = [
  resetCommonStatesAction(),
  resetQuickCheckoutHeaderNotification(),
  resetQuickCheckoutFooterNotification(),
  resetShippingDetailsStateAction(),
  resetPaymentDetailsStateAction(),
  resetQuickCheckoutOrderDetails(),
  clearPincodeServiceability(),
  hidePaymentsSectionAction(),
];
/** Actions that reset the cart, the selected address and the delivery day. */
export const CHOICE_RESETS = [
  clearNewCheckoutAddress(),
  resetAddressChoice(),
  resetModal(),
  resetCartDataAction(),
  clearDeliveryModeRequest(),
  resetDeliverySlotsFeatureState(),
];
/** Actions that reset the shopper's current step. */
export const STEP_RESETS = [resetCheckoutStep(), updateGiftCardStep(0)];

/** Starts the worker that clears the cart and the checkout after an order. */
export const resetCheckoutPageStateAction = () => ({ type: RESET_CHECKOUT_PAGE_STATE });
/** Actions that clear the store after an order. Code that dispatches them must also remove the stored cart id. */
export const AFTER_ORDER_RESETS = [
  resetCartIds(),
  resetHeaderCart(),
  resetBasketDetailsState(),
  resetQuickCheckoutHeaderNotification(),
  resetQuickCheckoutFooterNotification(),
  resetShippingDetailsStateAction(),
  resetPaymentDetailsStateAction(),
  resetAddressChoice(),
  resetModal(),
  resetCartDataAction(),
  resetCommonStatesAction(),
  resetEncodedHtmlAction(),
  resetQuickCheckoutOrderDetails(),
  resetDeliverySlotsFeatureState(),
  resetAppliedBankOfferStateAction(),
  ...STEP_RESETS,
];
