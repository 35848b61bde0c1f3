import { appliedBankOfferReducer } from '@/features/payment/state/bankOffers';
import { paytmGatewayDetailsReducer } from '@/features/payment/state/gateways';
import { quickCheckoutPaymentDetailsReducer } from '@/features/payment/state/paymentDetails';
import { upiIntentTimerLoaderReducer } from '@/features/payment/state/upi';
import { createLazyScreen } from '@/services/lazyScreen';
import { combineSlices } from '@/services/slices/slice';
import {
  addressChoiceReducer,
  changeDeliveryModeReducer,
  pincodeServiceabilityReducer,
  quickCheckoutAddNewAddressReducer,
} from './state/addresses';
import { quickCheckoutCartDataReducer } from './state/cart';
import { deliverySlotsFeatureReducer } from './state/deliverySlots';
import {
  quickCheckoutCommonStatesReducer,
  quickCheckoutEnablePaymentSectionsReducer,
  quickCheckoutFooterNotificationReducer,
  quickCheckoutHeaderNotificationReducer,
  quickCheckoutModalReducer,
  quickCheckoutOrderDetailsReducer,
  quickCheckoutOrderSummaryDrawerReducer,
  quickCheckoutPageLoaderReducer,
  quickCheckoutPageShimmerReducer,
  quickCheckoutPriceBreakUpDrawerReducer,
} from './state/page';
import { quickCheckoutShippingDetailsReducer } from './state/shipping';
import { gcCheckoutStateReducer, userCheckoutStateReducer } from './state/steps';

export const slices = {
  checkout: combineSlices({
    userCheckoutState: userCheckoutStateReducer,
    quickCheckout: combineSlices({
      common: quickCheckoutCommonStatesReducer,
      showPageShimmer: quickCheckoutPageShimmerReducer,
      showPageLoader: quickCheckoutPageLoaderReducer,
      pageHeaderNotification: quickCheckoutHeaderNotificationReducer,
      pageFooterNotifications: quickCheckoutFooterNotificationReducer,
      shippingDetails: quickCheckoutShippingDetailsReducer,
      paymentDetails: quickCheckoutPaymentDetailsReducer,
      orderDetails: quickCheckoutOrderDetailsReducer,
      pincodeServiceability: pincodeServiceabilityReducer,
      enablePaymentSections: quickCheckoutEnablePaymentSectionsReducer,
      quickCheckoutAddNewAddressReducer,
      quickCheckoutOrderSummaryDrawerFlag: quickCheckoutOrderSummaryDrawerReducer,
      quickCheckoutPriceBreakUpDrawerFlag: quickCheckoutPriceBreakUpDrawerReducer,
      quickCheckoutAddSelectSetDefaultAddress: addressChoiceReducer,
      modal: quickCheckoutModalReducer,
      cartData: quickCheckoutCartDataReducer,
      changeDeliveryModeRequest: changeDeliveryModeReducer,
      upiIntentTimerLoader: upiIntentTimerLoaderReducer,
      deliverySlotsFeature: deliverySlotsFeatureReducer,
      appliedBankOffer: appliedBankOfferReducer,
      paytmGatewayDetails: paytmGatewayDetailsReducer,
    }),
    gcCheckoutState: gcCheckoutStateReducer,
  }),
};
export const screens = {
  QuickCheckout: createLazyScreen(async () => ({
    default: (await import('@/features/checkout/screens/purchase')).QuickCheckout,
  })),
};
