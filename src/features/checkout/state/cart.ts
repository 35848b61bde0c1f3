/** The checkout's cart, formatted from responses of the backend. Amounts are in rupees. */
import { createSelector } from 'reselect';
import { getFormattedCartEntries } from '@/features/basket/state/cartItems';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import { getFormattedAppliedVouchersData } from '@/features/basket/state/cartVouchers';
import { getBasketAndCheckoutData } from '@/features/basket/state/formattedCart';
import { getMembershipSavingsDetails, getPriceBreakupDetails } from '@/features/basket/state/priceBreakup';
import { getFormattedPrice } from '@/services/amounts';
import { toList, toRecordList } from '@/services/records';
import { createSliceWithActions, updateFields } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import { DELIVERS_FURNITURE, type FurnitureItem } from './deliverySlots';

/** Returns everything in a cart response that the checkout needs, except the products. */
export function getCartWithoutProducts(response: CartResponse) {
  const vouchers = getFormattedAppliedVouchersData(response);
  return {
    ...getBasketAndCheckoutData(response),
    /** Whether the cart contains gift cards as well as other products. */
    isMixProduct: response.isMixProduct ?? false,
    /** Payment method that the backend has stored for the cart. */
    paymentMode: response.paymentMode ?? {},
    subTotal: getFormattedPrice(response.subTotal?.value),
    totalTax: getFormattedPrice(response.totalTax?.value),
    /** Total before the discount of a bank offer. */
    originalTotalPrice: getFormattedPrice(response.originalTotalPrice?.value),
    bankOfferDiscount: getFormattedPrice(response.bankOfferDiscount),
    /** Amount that is paid with reward points. */
    loyaltyDiscount: getFormattedPrice(response.loyaltyDiscount?.value),

    voucherDiscount: vouchers.totalAppliedVouchersDiscount,
    memberVoucherDiscount: vouchers.totalAppliedMemberVouchersDiscount,
    appliedVouchers: toRecordList(response.appliedVouchersInfo).map(({ voucherCode = '', appliedValue }) => ({
      voucherCode,
      value: appliedValue?.value ?? 0,
    })),

    /** The shopper's store credit. */
    availableWalletFundAmount: getFormattedPrice(response.availableWalletFundAmount?.value),
    /** Part of the store credit that can be used for this order. */
    walletMaxRedeemableAmount: getFormattedPrice(response.walletMaxRedeemableAmount?.value),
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
    totalMrp: getFormattedPrice(rowsWithMrp.reduce((sum, { mrp }) => sum + mrp, 0)),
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
  actions: {
    updateCartDataAction,
    updateCartDataOnChangeOfPaymentModeAction,
    updateCartDataOnChangeOfNonPaymentModeAction,
    resetCartDataAction,
  },
} = createSliceWithActions(USER_CART_INITIAL_REDUX_STATE, {
  updateCartDataAction: ['QUICK_CHECKOUT_UPDATE_USER_CART_STATE', updateFields<CheckoutCartData>],
  updateCartDataOnChangeOfPaymentModeAction: [
    'UPDATE_CART_DATA_ON_CHANGE_OF_PAYMENT_MODE',
    updateFields<CheckoutCartData>,
  ],
  updateCartDataOnChangeOfNonPaymentModeAction: [
    'UPDATE_CART_DATA_ON_CHANGE_OF_NON_PAYMENT_MODE',
    updateFields<CheckoutCartData>,
  ],
  resetCartDataAction: ['QUICK_CHECKOUT_RESET_USER_CART_STATE', () => USER_CART_INITIAL_REDUX_STATE],
});

export const getCartData = (state: RootState) => state.checkout.quickCheckout.cartData;
export const getCartCodeSelector = (state: RootState) => getCartData(state).code;
export const getCartEntriesSelector = (state: RootState) => getCartData(state).entries;
export const getCartTotalProductsAndQtySelector = createSelector(
  [getCartData],
  ({ totalItems, totalUnitCount }) => ({ totalItems, totalUnitCount }),
);
export const getTotalPriceSelector = (state: RootState) => getCartData(state).totalPrice;
export const getSkipShippingState = (state: RootState) => getCartData(state).skipShipping;
export const getIsMixProductState = (state: RootState) => getCartData(state).isMixProduct;
export const getSegmentedFreeShipping = (state: RootState) => getCartData(state).deliveryMode.code ?? '';

export const getMobilePriceBreakDetailsSelector = createSelector(getCartData, (cart) =>
  getPriceBreakupDetails({
    ...cart,
    kelvaraRewardsSavingsAmount: cart.loyaltyDiscount,
    totalAppliedVouchersDiscount: cart.voucherDiscount,
  }),
);
export const getMembershipSavingsSelector = createSelector(getCartData, (cart) =>
  getMembershipSavingsDetails({
    membershipDiscount: cart.membershipDiscount,
    totalAppliedMemberVouchersDiscount: cart.memberVoucherDiscount,
  }),
);
