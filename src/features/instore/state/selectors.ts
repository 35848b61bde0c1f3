import { createSelector } from 'reselect';
import { CART_INITIAL_STATE, type FormattedCart } from '@/features/basket/state/formattedCart';
import { getPriceBreakupDetails } from '@/features/basket/state/priceBreakup';
import { getCheckoutCart } from '@/features/checkout/state/cart';
import { isUpiAppPaymentPending } from '@/features/payment/state/selectors';
import { getConfiguration } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';

export const isSelfCheckoutEnabled = (state: RootState) =>
  getConfiguration(state).selfCheckout?.enableSelfCheckout ?? false;
export const isCarryBagFree = (state: RootState) =>
  getConfiguration(state).selfCheckout?.showFreeBagOffer ?? false;

const getSelfCheckoutState = (state: RootState) => state.selfCheckoutReducer;

export const getLocationModalData = (state: RootState) => getSelfCheckoutState(state).locationModal;
export const getInstoreCartDrawer = (state: RootState) => getSelfCheckoutState(state).instoreBasketModal;
/** Checks whether a change of the basket is in progress. */
export const isInstoreBasketBusy = (state: RootState) =>
  getSelfCheckoutState(state).showInstoreBasketProcessing;
export const isStoreCheckRunning = (state: RootState) =>
  getSelfCheckoutState(state).showInstoreLocationCheckProcessing;
export const isInstoreBasketShimmerShown = (state: RootState) =>
  getSelfCheckoutState(state).showInstoreBasketShimmer;
export const getInstoreBasketNotification = (state: RootState) =>
  getSelfCheckoutState(state).instoreBasketNotification;

/** Returns null until the app has looked for a store. */
export const isShopperNearStore = (state: RootState) => getSelfCheckoutState(state).isUserNearbyStore;
/** Checks whether the shopper is in a store without self-checkout. */
export const isSelfCheckoutUnavailable = (state: RootState) =>
  getSelfCheckoutState(state).isStoreEligibleForSelfCheckout === false;
/** Checks whether the shopper is in a store with self-checkout, and isn't already paying. */
export const canScanAndPay = (state: RootState) => {
  const isPaymentPending = isUpiAppPaymentPending(state);
  return !!isShopperNearStore(state) && !isSelfCheckoutUnavailable(state) && !isPaymentPending;
};
export const hasFetchedStoreDetails = (state: RootState) => getSelfCheckoutState(state).storeDetails.fetched;

const getInstoreCartData = (state: RootState) => getSelfCheckoutState(state).instoreCartDetails.data;

/** Creates a selector for one field of the cart. Without a cart, the selector returns the field's initial value. */
const createCartSelector =
  <Name extends keyof FormattedCart>(name: Name) =>
  (state: RootState): FormattedCart[Name] =>
    getInstoreCartData(state)[name] ?? CART_INITIAL_STATE[name];

export const instoreCartEntries = createCartSelector('entries');
export const instoreCartTotalCount = createCartSelector('totalItems');
export const instoreCartTotalUnitCount = createCartSelector('totalUnitCount');
export const instoreCartTotalPriceData = createCartSelector('totalPrice');
export const getOrderDiscount = createCartSelector('orderDiscount');
export const getInstorePoints = createCartSelector('totalLoyaltyPoints');
export const isEnrolledInRewards = createCartSelector('isCurrentUserLinkedKVZ');

const getAppliedVouchers = createCartSelector('otherAppliedVouchersAndPromotion');
export const getAppliedCouponCode = (state: RootState) =>
  getAppliedVouchers(state)
    .filter(({ type }) => type === 'SerialVoucher')
    .at(-1)?.voucherCode ?? '';

/** Returns the rows that explain the cart's total. Stores have their own discounts, and no shipping costs. */
const getPriceBreakupRows = (cart: Partial<Omit<FormattedCart, 'entries'>>) =>
  getPriceBreakupDetails({
    totalMrp: cart.totalMrp,
    kelvaraRewardsSavingsAmount: cart.kelvaraRewardsSavingsAmount,
    promotionalDiscount: cart.instoreOfferDiscount,
    totalAppliedVouchersDiscount: cart.instoreAppliedVouchers,
    myCreditsAmount: cart.myCreditsAmount,
    giftCardDiscountAmount: cart.giftCardDiscountAmount,
  });
export const getInstorePriceBreakupRows = createSelector(getInstoreCartData, getPriceBreakupRows);
/** Like `getInstorePriceBreakupRows`, but for the cart on the payment page. */
export const getInstoreCheckoutPriceRows = createSelector(getCheckoutCart, (cart) =>
  getPriceBreakupRows({ ...cart, kelvaraRewardsSavingsAmount: cart.loyaltyDiscount }),
);

/** Returns an empty list if the offers haven't been loaded or the request has failed. */
export const getPotentialPromotions = createSelector(
  (state: RootState) => state.getPotentialPromotionReducer.data,
  (promotions) => (Array.isArray(promotions) ? promotions : []),
);
/** Checks whether the backend has responded that it couldn't add the carry bags. */
export const hasCarryBagError = ({ instoreAddCarryBagToBasketReducer: { data } }: RootState) =>
  Object.keys(data).length > 0 && !data.success;

/** Names under which the web shop uses this code. */
export {
  getInstoreCartData as instoreCartDetailsData,
  getInstoreCartDrawer as getInstoreBasketModalData,
  getInstorePoints as getTotalLoyaltyPoints,
  hasFetchedStoreDetails as storeDetailsDataFetched,
  isEnrolledInRewards as getKVZUserFlag,
  isInstoreBasketBusy as getInstoreBasketProcessingStatus,
  isInstoreBasketShimmerShown as getInstoreBasketShimmerStatus,
  isSelfCheckoutEnabled as isSelfCheckoutEnabledConfig,
  isShopperNearStore as isUserNearbyStoreSelector,
  isStoreCheckRunning as getLocationCheckProcessingStatus,
};
