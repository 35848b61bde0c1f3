/** The checkout's cart, formatted from responses of the backend. Amounts are in rupees. */
import { createSelector } from 'reselect';
import { getFormattedCartEntries } from '@/features/basket/state/cartItems';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { getCartVoucherFields } from '@/features/basket/state/cartVouchers';
import { getCommonCartFields } from '@/features/basket/state/formattedCart';
import { getMembershipSavingsDetails, getPriceBreakupDetails } from '@/features/basket/state/priceBreakup';
import { roundPrice } from '@/services/amounts';
import { toList, toRecordList } from '@/services/records';
import { createSliceWithActions, updateFields } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import { DELIVERS_FURNITURE, type FurnitureItem } from './deliverySlots';

/** Returns everything in a cart response that the checkout needs, except the products. */
export function getCartWithoutProducts(response: CartResponse) {
  const vouchers = getCartVoucherFields(response);
  return {
    ...getCommonCartFields(response),
    /** Whether the cart contains gift cards as well as other products. */
    isMixProduct: response.isMixProduct ?? false,
    /** Payment method that the backend has stored for the cart. */
    paymentMode: response.paymentMode ?? {},
    subTotal: roundPrice(response.subTotal?.value),
    totalTax: roundPrice(response.totalTax?.value),
    /** Total before the discount of a bank offer. */
    originalTotalPrice: roundPrice(response.originalTotalPrice?.value),
    bankOfferDiscount: roundPrice(response.bankOfferDiscount),
    /** Amount that is paid with reward points. */
    loyaltyDiscount: roundPrice(response.loyaltyDiscount?.value),

    voucherDiscount: vouchers.totalAppliedVouchersDiscount,
    memberVoucherDiscount: vouchers.totalAppliedMemberVouchersDiscount,
    appliedVouchers: toRecordList(response.appliedVouchersInfo).map(({ voucherCode = '', appliedValue }) => ({
      voucherCode,
      value: appliedValue?.value ?? 0,
    })),

    /** The shopper's store credit. */
    availableWalletFundAmount: roundPrice(response.availableWalletFundAmount?.value),
    /** Part of the store credit that can be used for this order. */
    walletMaxRedeemableAmount: roundPrice(response.walletMaxRedeemableAmount?.value),
    appliedGiftCards: toList(response.appliedGiftCards?.giftCards),
    isAmountAvailableForGiftCardRedemption: response.isAmountAvailableForGiftCardRedemption ?? false,
  };
}

/** Returns the products of a cart response, their full price, and a list of the furniture among them. */
function getProductDataFromResponse({ entries }: CartResponse) {
  const rows = getFormattedCartEntries(entries);
  const products = rows.flatMap((row) => (row.isCombo ? row.entries : row));
  const furniture = DELIVERS_FURNITURE ? products.filter(({ conceptDelivery }) => conceptDelivery) : [];
  const furnitureItems = furniture.map(
    ({ images, name, quantity }): FurnitureItem => ({ images, title: name, qty: quantity }),
  );
  // In shops that deliver furniture, the full price of a combo is the sum of its products' prices.
  const hasComboOwnMrp = !DELIVERS_FURNITURE;
  const rowsWithMrp = hasComboOwnMrp ? rows : products;
  return {
    /** Products as the backend sends them. */
    entries: toList(entries),
    /** Full price of all products, before any discount. */
    totalMrp: roundPrice(rowsWithMrp.reduce((sum, { mrp }) => sum + mrp, 0)),
    /** Products that the shop delivers with its own vans. */
    zelvoItemsList: furnitureItems,
  };
}

export const getCartDataFromResponse = (response: CartResponse) => ({
  ...getCartWithoutProducts(response),
  ...getProductDataFromResponse(response),
});
export type CheckoutCartData = ReturnType<typeof getCartDataFromResponse>;

export const USER_CART_INITIAL_REDUX_STATE = getCartDataFromResponse({});

export const {
  reducer: quickCheckoutCartDataReducer,
  actions: { updateCartDataAction, updateCartInPaymentStep, updateCartAfterDeduction, resetCartDataAction },
} = createSliceWithActions(USER_CART_INITIAL_REDUX_STATE, {
  updateCartDataAction: ['QUICK_CHECKOUT_UPDATE_USER_CART_STATE', updateFields<CheckoutCartData>],
  updateCartInPaymentStep: ['UPDATE_CART_DATA_ON_CHANGE_OF_PAYMENT_MODE', updateFields<CheckoutCartData>],
  updateCartAfterDeduction: [
    'UPDATE_CART_DATA_ON_CHANGE_OF_NON_PAYMENT_MODE',
    updateFields<CheckoutCartData>,
  ],
  resetCartDataAction: ['QUICK_CHECKOUT_RESET_USER_CART_STATE', () => USER_CART_INITIAL_REDUX_STATE],
});

export const getCheckoutCart = (state: RootState) => state.checkout.quickCheckout.cartData;
export const getCheckoutCartId = (state: RootState) => getCheckoutCart(state).code;
export const getCheckoutCartEntries = (state: RootState) => getCheckoutCart(state).entries;
export const getCartTotalProductsAndQtySelector = createSelector(
  [getCheckoutCart],
  ({ totalItems, totalUnitCount }) => ({ totalItems, totalUnitCount }),
);
export const getCheckoutTotal = (state: RootState) => getCheckoutCart(state).totalPrice;
export const isGiftCardOnlyCart = (state: RootState) => getCheckoutCart(state).skipShipping;
export const hasGiftCardsAndProducts = (state: RootState) => getCheckoutCart(state).isMixProduct;
export const getCheckoutDeliveryModeCode = (state: RootState) =>
  getCheckoutCart(state).deliveryMode.code ?? '';

export const getCheckoutPriceRows = createSelector(getCheckoutCart, (cart) =>
  getPriceBreakupDetails({
    ...cart,
    kelvaraRewardsSavingsAmount: cart.loyaltyDiscount,
    totalAppliedVouchersDiscount: cart.voucherDiscount,
  }),
);
export const getMembershipSavingsSelector = createSelector(getCheckoutCart, (cart) =>
  getMembershipSavingsDetails({
    membershipDiscount: cart.membershipDiscount,
    totalAppliedMemberVouchersDiscount: cart.memberVoucherDiscount,
  }),
);

/** Names under which the web shop uses this code. */
export {
  getCheckoutCart as getCartData,
  getCheckoutCartEntries as getCartEntriesSelector,
  getCheckoutCartId as getCartCodeSelector,
  getCheckoutDeliveryModeCode as getSegmentedFreeShipping,
  getCheckoutPriceRows as getMobilePriceBreakDetailsSelector,
  getCheckoutTotal as getTotalPriceSelector,
  hasGiftCardsAndProducts as getIsMixProductState,
  isGiftCardOnlyCart as getSkipShippingState,
  updateCartAfterDeduction as updateCartDataOnChangeOfNonPaymentModeAction,
  updateCartInPaymentStep as updateCartDataOnChangeOfPaymentModeAction,
};
