/** The cart as the checkout reckons with it. Amounts in rupees; a charge that is null does not apply. */

import { createSelector } from 'reselect';
import type { ConfirmedOrderEntry } from '@/features/payment/state/orderConfirmation';
import { actionSlice, merge } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import type { FurnitureItem } from './deliverySlots';

export interface CheckoutCartData {
  code: string;
  totalItems?: number;
  totalUnitCount?: number;
  /** Nothing in it travels: it holds gift cards only. */
  skipShipping: boolean;
  defaultAddressPresent: boolean;
  /** Gift cards beside products. */
  isMixProduct?: boolean;
  disableMyCredit?: boolean;
  maxAllowedVouchers: number;
  paymentMode?: { code?: string };
  deliveryMode?: { code?: string; deliveryCost?: { value?: number } };

  /** As the services give them. */
  entries: ConfirmedOrderEntry[];
  totalMrp: number;
  /** What the furniture delivery brings; null in shops without it. */
  zelvoItemsList: FurnitureItem[] | null;

  productDiscount: number;
  promotionalDiscount: number;
  membershipDiscount: number;
  totalMembershipSavings: number;
  instoreOfferDiscount?: number;
  instoreAppliedVouchers?: number;
  totalCharge?: number | null;
  shippingCharges: number | null;
  zelvoShippingCharges: number | null;
  convenienceFee?: number | null;
  subTotal?: number;
  totalTax?: number;
  totalPrice: number;
  totalLoyaltyPoints: number;
  totalCodCharges: number;
  loyaltyDiscount: number;
  myCreditsAmount: number;
  giftCardDiscountAmount: number;
  voucherDiscount: number;
  memberVoucherDiscount: number;
  appliedVouchers?: { voucherCode: string; value: number }[];

  availableWalletFundAmount: number;
  totalWalletRedeemAmount: number;
  walletMaxRedeemableAmount: number;

  appliedGiftCards: object[];
  totalGiftCardDiscount: number;
  isAmountAvailableForGiftCardRedemption: boolean;

  /** Before the bank's offer. */
  originalTotalPrice: number | null;
  bankOfferDiscount: { label: string; discount: number } | null;
}

export const USER_CART_INITIAL_REDUX_STATE: CheckoutCartData = {
  code: '',
  maxAllowedVouchers: 0,
  skipShipping: false,
  defaultAddressPresent: false,
  totalMrp: 0,
  entries: [],
  zelvoItemsList: null,
  productDiscount: 0,
  promotionalDiscount: 0,
  membershipDiscount: 0,
  totalMembershipSavings: 0,
  shippingCharges: null,
  zelvoShippingCharges: null,
  totalPrice: 0,
  totalLoyaltyPoints: 0,
  totalCodCharges: 0,
  loyaltyDiscount: 0,
  myCreditsAmount: 0,
  giftCardDiscountAmount: 0,
  voucherDiscount: 0,
  memberVoucherDiscount: 0,
  availableWalletFundAmount: 0,
  totalWalletRedeemAmount: 0,
  walletMaxRedeemableAmount: 0,
  appliedGiftCards: [],
  totalGiftCardDiscount: 0,
  isAmountAvailableForGiftCardRedemption: false,
  originalTotalPrice: null,
  bankOfferDiscount: null,
};

export const {
  reducer: quickCheckoutCartDataReducer,
  actions: {
    updateCartDataAction,
    updateCartDataOnChangeOfPaymentModeAction,
    updateCartDataOnChangeOfNonPaymentModeAction,
    resetCartDataAction,
  },
} = actionSlice(USER_CART_INITIAL_REDUX_STATE, {
  updateCartDataAction: ['QUICK_CHECKOUT_UPDATE_USER_CART_STATE', merge<CheckoutCartData>],
  updateCartDataOnChangeOfPaymentModeAction: [
    'UPDATE_CART_DATA_ON_CHANGE_OF_PAYMENT_MODE',
    merge<CheckoutCartData>,
  ],
  updateCartDataOnChangeOfNonPaymentModeAction: [
    'UPDATE_CART_DATA_ON_CHANGE_OF_NON_PAYMENT_MODE',
    merge<CheckoutCartData>,
  ],
  resetCartDataAction: ['QUICK_CHECKOUT_RESET_USER_CART_STATE', () => USER_CART_INITIAL_REDUX_STATE],
});

export const getCartData = (state: RootState) => state.checkout.quickCheckout.cartData;
export const getCartCodeSelector = (state: RootState) => getCartData(state).code;
export const getCartEntriesSelector = (state: RootState) => getCartData(state).entries;
export const getCartTotalProductsAndQtySelector = createSelector(
  [getCartData],
  ({ totalItems = 0, totalUnitCount = 0 }) => ({ totalItems, totalUnitCount }),
);
export const getTotalPriceSelector = (state: RootState) => getCartData(state).totalPrice;
export const getSkipShippingState = (state: RootState) => getCartData(state).skipShipping;
export const getIsMixProductState = (state: RootState) => getCartData(state).isMixProduct ?? false;
export const getSegmentedFreeShipping = (state: RootState) => getCartData(state).deliveryMode?.code ?? '';
