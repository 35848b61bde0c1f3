/**
 * The backend's response with the whole cart. Any field may be missing, and fields that the app doesn't use are left
 * out.
 */
import type { SavedAddress } from '@/features/checkout/state/shipping';
import type { EmiDetails, LoyaltyInfo } from '@/features/payment/state/paymentDetails';
import type { CartValidationResponse } from '@/services/alerts/errorDialogs';
import type { CartSummary } from './headerCart';

/** An amount in rupees. */
interface Amount {
  value?: number;
}

export interface CartResponseProduct {
  /** Code of the chosen size. Products without sizes have the code of the colour instead. */
  code?: string;
  baseProduct?: string;
  colorVariantCode?: string;
  name?: string;
  /** Path without the prefix "/in/en". */
  url?: string;
  brand?: { name?: string };
  images?: { format?: string; url?: string }[];
  /** Contains only the colour and size that the shopper has chosen. */
  variants?: { color?: string; size?: string }[];
  price?: Amount;
  /** Highest quantity for one order, or -1 if the product has no limit of its own. */
  threshold?: number;
  stock?: { stockLevel?: number };
  concept?: { code?: string; name?: string; imageUrl?: string };
  storeColor?: string;
  sizeGuideCode?: string;
  returnableProduct?: boolean;
  /** Number of days in which the shopper can return or exchange the product. */
  allowReturnDay?: number;
  allowExchangeDay?: number;
  isExchangeAllowed?: boolean;
  exchangeEnabled?: boolean;
  /** Whether the product is a membership. */
  subscriptionItem?: boolean;
  isGiftCard?: boolean;
  bestPrice?: boolean;
  sellerName?: string;
  conceptDelivery?: boolean;
  onlineAvailability?: boolean;
  categories?: { name?: string; code?: string }[];
  allCategories?: { value?: string }[];
}

export interface CartResponseEntry {
  entryNumber?: number;
  quantity?: number;
  /** Price of one unit. In a combo or with a promotion, this is the price of the whole entry. */
  basePrice?: Amount;
  totalPrice?: Amount;
  promotionApplied?: boolean;
  promotionData?: { description?: string };
  /**
   * Whether the entry is a combo, which is several products with a common promotion. `entries` contains the products.
   */
  multiProductPromotion?: boolean;
  productPromoMsg?: string;
  entries?: CartResponseEntry[];
  receiverName?: string;
  receiverEmail?: string;
  senderName?: string;
  appliedVoucherData?: { isVoucherApplicable?: boolean; voucherCode?: string }[];
  deliveryEstimateTatData?: { tatDeliveryEstimatedDateMessage?: string; tatDeliveryEstimate?: string };
  membershipDiscounts?: number;
  product?: CartResponseProduct;
}

export interface AppliedGiftCard {
  id?: string;
  cardNumber?: string;
  amount?: Amount;
}

export interface CartResponse extends CartSummary {
  totalItems?: number;
  entries?: CartResponseEntry[];
  totalPrice?: Amount;
  /** Total without the discount of the bank offer. */
  originalTotalPrice?: Amount;
  bankOfferDiscount?: number;
  totalTax?: Amount;
  subTotal?: Amount;
  productDiscounts?: Amount;
  orderDiscounts?: Amount;
  /** Contains all discounts except those for members. */
  promotionalDiscounts?: Amount;
  membershipDiscounts?: Amount;
  membershipTotalSavings?: number;
  /** Fee for cash on delivery. */
  paymentCost?: Amount;
  /** Amount that the shopper pays with reward points. */
  loyaltyDiscount?: Amount;
  /** Amount that the shopper pays with credit. */
  totalWalletRedeemAmount?: Amount;
  /** Amount that the shopper pays with gift cards. */
  totalGiftCardDiscount?: Amount;
  appliedGiftCards?: { giftCards?: AppliedGiftCard[] };
  /** All credit that the shopper has. */
  availableWalletFundAmount?: Amount;
  /** Part of the credit that the shopper can use for this order. */
  walletMaxRedeemableAmount?: Amount;
  isAmountAvailableForGiftCardRedemption?: boolean;
  paymentMode?: { code?: string };
  /** A missing charge doesn't apply to this cart. A charge of 0 is shown as free. */
  charges?: {
    totalCharge?: number;
    furnitureCharge?: number;
    shippingCharge?: number;
    convenienceFee?: number;
  };
  totalLoyaltyPoints?: number;
  loyaltyInfo?: LoyaltyInfo | null;
  installmentEligibleData?: Partial<EmiDetails>;
  freeShippingDeficiencyAmount?: number;
  skipShipping?: boolean;
  /** Whether the cart contains gift cards as well as other products. */
  isMixProduct?: boolean;
  isOnlyGiftCard?: boolean;
  defaultAddressPresent?: boolean;
  appliedProductPromotions?: unknown[];
  deliveryAddress?: Partial<SavedAddress>;
  deliveryMode?: { code?: string; deliveryCost?: Amount };
  appliedVouchersInfo?: {
    code?: string;
    voucherCode?: string;
    type?: string;
    membershipVoucher?: boolean;
    appliedValue?: Amount;
  }[];
  potentialOrderPromotions?: {
    promotion?: {
      endDate?: string;
      browseUrl?: string;
      potentialDiscount?: {
        discount?: string;
        discountCode?: string;
        message?: string;
        threshold?: string | number;
        bestPrice?: number;
        bestPriceMessage?: string;
        isBestPrice?: boolean;
      }[];
    };
  }[];
  cartValidationResponse?: CartValidationResponse;
}

/** Checks whether the cart still exists. If it doesn't, the backend's response has none of these fields. */
export const hasCartData = ({ entries, totalItems, totalPrice }: CartResponse) =>
  Boolean(entries || totalItems !== undefined || totalPrice);
