/*
 * Collects the payment reducers and the lazily loaded thank-you screen for registration in the
 * app.
 */
import { createLazyScreen } from '@/services/lazyScreen';
import { bankOfferTnCReducer, fetchBinBasedOfferReducer } from './state/bankOffers';
import { applyGiftCardReducer } from './state/giftCards';
import { thankYouPageReducer } from './state/orderConfirmation';
import { fetchUpiIntentAppsReducer, validateVpaReducer } from './state/upi';

/**
 * The keys are also the names in the state, such as `state.validateVpaReducer`, so renaming a
 * reducer breaks its readers.
 */
export const slices = {
  fetchBinBasedOfferReducer,
  bankOfferTnCReducer,
  validateVpaReducer,
  fetchUpiIntentAppsReducer,
  thankYouPageReducer,
  applyGiftCardReducer,
};
/**
 * The module has a named export, so it is wrapped as `default`.
 */
export const screens = {
  ThankYou: createLazyScreen(async () => ({
    default: (await import('@/features/checkout/screens/purchase')).ThankYou,
  })),
};
