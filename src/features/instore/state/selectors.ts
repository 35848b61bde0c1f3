/** What pages ask about shopping in a store. */
import { createSelector } from 'reselect';
import { CART_INITIAL_STATE, type FormattedCart } from '@/features/basket/state/formattedCart';
import { getPriceBreakupDetails } from '@/features/basket/state/priceBreakup';
import { getCartData } from '@/features/checkout/state/cart';
import { getShowUpiIntentTimerLoaderData } from '@/features/payment/state/selectors';
import { getReactConfigStateSelector } from '@/services/configuration/configSelectors';
import type { RootState } from '@/shell/store/reducers';

export const isSelfCheckoutEnabledConfig = (state: RootState) =>
  getReactConfigStateSelector(state).selfCheckout?.enableSelfCheckout ?? false;
/** Every purchase comes with one. */
export const isCarryBagFree = (state: RootState) =>
  getReactConfigStateSelector(state).selfCheckout?.showFreeBagOffer ?? false;

const getSelfCheckoutState = (state: RootState) => state.selfCheckoutReducer;

export const getLocationModalData = (state: RootState) => getSelfCheckoutState(state).locationModal;
export const getInstoreBasketModalData = (state: RootState) => getSelfCheckoutState(state).instoreBasketModal;
/** A change is under way. */
export const getInstoreBasketProcessingStatus = (state: RootState) =>
  getSelfCheckoutState(state).showInstoreBasketProcessing;
export const getLocationCheckProcessingStatus = (state: RootState) =>
  getSelfCheckoutState(state).showInstoreLocationCheckProcessing;
export const getInstoreBasketShimmerStatus = (state: RootState) =>
  getSelfCheckoutState(state).showInstoreBasketShimmer;
export const getInstoreBasketNotification = (state: RootState) =>
  getSelfCheckoutState(state).instoreBasketNotification;

/** null until a store has been looked for. */
export const isUserNearbyStoreSelector = (state: RootState) => getSelfCheckoutState(state).isUserNearbyStore;
/** The store that the shopper stands in has only tills. */
export const isSelfCheckoutUnavailable = (state: RootState) =>
  getSelfCheckoutState(state).isStoreEligibleForSelfCheckout === false;
/** The shopper may scan and pay where they stand, unless they are paying already. */
export const canScanAndPay = (state: RootState) =>
  !!isUserNearbyStoreSelector(state) &&
  !isSelfCheckoutUnavailable(state) &&
  !getShowUpiIntentTimerLoaderData(state);
export const storeDetailsDataFetched = (state: RootState) => getSelfCheckoutState(state).storeDetails.fetched;

const instoreCartDetailsData = (state: RootState) => getSelfCheckoutState(state).instoreCartDetails.data;

const createCartSelector =
  <Name extends keyof FormattedCart>(name: Name) =>
  (state: RootState): FormattedCart[Name] =>
    instoreCartDetailsData(state)[name] ?? CART_INITIAL_STATE[name];

export const instoreCartEntries = createCartSelector('entries');
export const instoreCartTotalCount = createCartSelector('totalItems');
export const instoreCartTotalUnitCount = createCartSelector('totalUnitCount');
export const instoreCartTotalPriceData = createCartSelector('totalPrice');
export const getOrderDiscount = createCartSelector('orderDiscount');
export const getTotalLoyaltyPoints = createCartSelector('totalLoyaltyPoints');
export const getKVZUserFlag = createCartSelector('isCurrentUserLinkedKVZ');

const getAppliedVouchers = createCartSelector('otherAppliedVouchersAndPromotion');
export const getAppliedCouponCode = (state: RootState) =>
  getAppliedVouchers(state)
    .filter(({ type }) => type === 'SerialVoucher')
    .at(-1)?.voucherCode ?? '';

/** Stores have discounts of their own, and nothing to deliver. */
const getPriceBreakupRows = (cart: Partial<FormattedCart>) =>
  getPriceBreakupDetails({
    totalMrp: cart.totalMrp,
    kelvaraRewardsSavingsAmount: cart.kelvaraRewardsSavingsAmount,
    promotionalDiscount: cart.instoreOfferDiscount,
    totalAppliedVouchersDiscount: cart.instoreAppliedVouchers,
    myCreditsAmount: cart.myCreditsAmount,
    giftCardDiscountAmount: cart.giftCardDiscountAmount,
  });
export const getInstorePriceBreakupRows = createSelector(instoreCartDetailsData, getPriceBreakupRows);
/** The same for the cart that is being paid. */
export const getInstoreBillRows = createSelector(
  getCartData,
  ({ loyaltyDiscount: kelvaraRewardsSavingsAmount, entries: _, ...cart }) =>
    getPriceBreakupRows({ ...cart, kelvaraRewardsSavingsAmount }),
);

/** None before the first answer, and after a failure. */
export const getPotentialPromotions = createSelector(
  (state: RootState) => state.getPotentialPromotionReducer.data,
  (promotions) => (Array.isArray(promotions) ? promotions : []),
);
/** The store may refuse to add them; without an answer nothing is known. */
export const hasCarryBagError = ({ instoreAddCarryBagToBasketReducer: { data } }: RootState) =>
  Object.keys(data).length > 0 && !data.success;
