/** The basket as every page shows it, formatted from the services' latest answer. */
import { actionSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';
import type { CartItemError, FormattedCartEntry } from './cartItems';
import type { CartSummary } from './headerCart';

export interface CartEntryError extends Partial<CartItemError> {
  id: string;
  show: boolean;
  /** The entry number; empty when the fault is not one line's. */
  key: number | string;
}

export interface CheckoutRestrictionMessage {
  id: string;
  show: boolean;
  message: string;
}

export interface AppliedVoucher {
  code: string;
  /** "SerialVoucher", "PromotionVoucher", "KVNMyCreditVoucher" or one that only the services know. */
  type: string;
  membershipVoucher: boolean;
  voucherCode: string;
  value: number;
}

/** A discount on the whole order that the shopper can still reach. */
export interface CartPromotionVoucher {
  discount: string;
  discountCode: string;
  message: string;
  /** What the order must come to. */
  threshold: string | number;
  bestPriceMessage: string;
  bestPrice: number;
  isBestPrice: boolean;
  endDate: string;
  browseUrl: string;
}

interface Vouchers {
  otherAppliedVouchersAndPromotion: AppliedVoucher[] | null;
  totalAppliedVouchersDiscount: number;
  totalAppliedMemberVouchersDiscount: number;
  totalAppliedInstoreInvoiceDiscount: number;
  appliedCartPromotion: AppliedVoucher | null;
  cartPromotions: CartPromotionVoucher[] | null;
  blockCartPromotions: boolean;
  myCreditVoucherValue: number;
}

/** Amounts in rupees. A charge that is null does not apply, one of 0 is free. */
export interface FormattedCart extends Vouchers {
  /** What a signed-in shopper's basket goes by at the services, and a guest's. */
  code: string;
  guid: string;
  entries: FormattedCartEntry[];
  globalErrorMessage: string;
  cartEntriesErrors: CartEntryError[];
  checkoutRestrictionsMessages: CheckoutRestrictionMessage[];
  promotions?: object[];
  totalMrp: number;
  productDiscount: number;
  orderDiscount?: number;
  promotionalDiscount?: number;
  membershipDiscount?: number;
  totalMembershipSavings?: number;
  instoreOfferDiscount?: number;
  instoreAppliedVouchers?: number;
  totalCharge?: number | null;
  shippingCharges: number | null;
  zelvoShippingCharges?: number | null;
  convenienceFee?: number | null;
  totalItems: number;
  totalUnitCount: number;
  subtotalPrice?: number;
  totalPrice: number;
  totalLoyaltyPoints: number;
  totalCodCharges: number;
  kelvaraRewardsSavingsAmount: number;
  isCurrentUserLinkedKVZ?: boolean;
  myCreditsAmount: number;
  giftCardDiscountAmount: number;
  freeShippingDeficiencyAmount: number;
  isCartEligibleForEMI: boolean;
  /** Nothing in it travels: it holds gift cards only. */
  skipShipping?: boolean;
  defaultAddressPresent?: boolean;
  appliedProductPromotions?: unknown[];
  deliveryMode?: { code?: string };
  errorMessage: string;
}

export const VOUCHERS_AND_CART_PROMOTIONS_OBJECT_TEMPLATE: Vouchers = {
  otherAppliedVouchersAndPromotion: null,
  totalAppliedVouchersDiscount: 0,
  totalAppliedMemberVouchersDiscount: 0,
  totalAppliedInstoreInvoiceDiscount: 0,
  appliedCartPromotion: null,
  cartPromotions: null,
  blockCartPromotions: false,
  myCreditVoucherValue: 0,
};

export const CART_INITIAL_STATE: FormattedCart = {
  code: '',
  guid: '',
  entries: [],
  globalErrorMessage: '',
  cartEntriesErrors: [],
  checkoutRestrictionsMessages: [],
  promotions: [],
  totalMrp: 0,
  productDiscount: 0,
  shippingCharges: 0,
  totalItems: 0,
  totalUnitCount: 0,
  totalPrice: 0,
  totalLoyaltyPoints: 0,
  totalCodCharges: 0,
  kelvaraRewardsSavingsAmount: 0,
  myCreditsAmount: 0,
  giftCardDiscountAmount: 0,
  freeShippingDeficiencyAmount: 0,
  isCartEligibleForEMI: false,
  ...VOUCHERS_AND_CART_PROMOTIONS_OBJECT_TEMPLATE,
  errorMessage: '',
};

/** What the new answer leaves out must not live on from an earlier basket. */
const replace = (_old: FormattedCart, cart: FormattedCart) => ({ ...CART_INITIAL_STATE, ...cart });

/** A count says nothing of rows and amounts: those stay until the whole basket is asked for. */
const recount = (cart: FormattedCart, { code = '', guid = '', totalUnitCount = 0 }: CartSummary) => ({
  ...cart,
  code,
  guid,
  totalUnitCount,
});

export const {
  reducer: basketDetailsReducer,
  actions: {
    updateCartDetailsFromAddToBasketSaga,
    updateCartDetailsFromHeaderCartSaga,
    updateCartDetailsPostMergeCart,
    resetBasketDetailsState,
  },
} = actionSlice(CART_INITIAL_STATE, {
  updateCartDetailsFromAddToBasketSaga: ['UPDATE_CART_DETAILS_FROM_ADD_TO_BASKET_SAGA', recount],
  updateCartDetailsFromHeaderCartSaga: ['UPDATE_CART_DETAILS_FROM_HEADER_CART_SAGA', recount],
  updateCartDetailsPostMergeCart: ['UPDATE_CART_DETAILS_POST_MERGE_CART', replace],
  resetBasketDetailsState: ['RESET_BASKET_DETAILS', () => CART_INITIAL_STATE],
});

export const gettTotalUnitCount = (state: RootState) => state.basket.cartData.totalUnitCount;
