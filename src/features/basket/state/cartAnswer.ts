/** The full cart of the commerce services, as far as the app reads it. Any field may be missing. */
import type { SavedAddress } from '@/features/checkout/state/shipping';
import type { EmiDetails, LoyaltyInfo } from '@/features/payment/state/paymentDetails';
import type { CartValidationResponse } from '@/services/alerts/handleGenericError';
import type { CartSummary } from './headerCart';

/** An amount in rupees. */
interface Amount {
  value?: number;
}

export interface CartAnswerProduct {
  /** The size's, or the colour's for a product that comes in one size. */
  code?: string;
  baseProduct?: string;
  colorVariantCode?: string;
  name?: string;
  /** Behind `/in/en`. */
  url?: string;
  brand?: { name?: string };
  images?: { format?: string; url?: string }[];
  /** The chosen one alone. */
  variants?: { color?: string; size?: string }[];
  price?: Amount;
  /** The most that one order may hold; -1 when it has no limit of its own. */
  threshold?: number;
  stock?: { stockLevel?: number };
  concept?: { code?: string; name?: string; imageUrl?: string };
  storeColor?: string;
  sizeGuideCode?: string;
  returnableProduct?: boolean;
  /** Both windows in days. */
  allowReturnDay?: number;
  allowExchangeDay?: number;
  isExchangeAllowed?: boolean;
  exchangeEnabled?: boolean;
  /** A membership that is sold as a product. */
  subscriptionItem?: boolean;
  isGiftCard?: boolean;
  bestPrice?: boolean;
  sellerName?: string;
  conceptDelivery?: boolean;
  onlineAvailability?: boolean;
  categories?: { name?: string; code?: string }[];
  allCategories?: { value?: string }[];
}

export interface CartAnswerEntry {
  entryNumber?: number;
  quantity?: number;
  /** Of one piece; of the whole line where a promotion or a combo sets its price. */
  basePrice?: Amount;
  totalPrice?: Amount;
  promotionApplied?: boolean;
  promotionData?: { description?: string };
  /** Several products under one promotion, in `entries`. */
  multiProductPromotion?: boolean;
  productPromoMsg?: string;
  entries?: CartAnswerEntry[];
  receiverName?: string;
  receiverEmail?: string;
  senderName?: string;
  appliedVoucherData?: { isVoucherApplicable?: boolean; voucherCode?: string }[];
  deliveryEstimateTatData?: { tatDeliveryEstimatedDateMessage?: string; tatDeliveryEstimate?: string };
  membershipDiscounts?: number;
  product?: CartAnswerProduct;
}

export interface AppliedGiftCard {
  id?: string;
  cardNumber?: string;
  amount?: Amount;
}

export interface CartAnswer extends CartSummary {
  totalItems?: number;
  entries?: CartAnswerEntry[];
  totalPrice?: Amount;
  /** Before the offer of a bank. */
  originalTotalPrice?: Amount;
  bankOfferDiscount?: number;
  totalTax?: Amount;
  subTotal?: Amount;
  productDiscounts?: Amount;
  orderDiscounts?: Amount;
  /** Every discount that isn't the members'. */
  promotionalDiscounts?: Amount;
  membershipDiscounts?: Amount;
  membershipTotalSavings?: number;
  /** For payment on delivery. */
  paymentCost?: Amount;
  /** What the shopper pays with: reward points, credit, gift cards. */
  loyaltyDiscount?: Amount;
  totalWalletRedeemAmount?: Amount;
  totalGiftCardDiscount?: Amount;
  appliedGiftCards?: { giftCards?: AppliedGiftCard[] };
  /** The shopper's credit, and how much of it this order can take. */
  availableWalletFundAmount?: Amount;
  walletMaxRedeemableAmount?: Amount;
  isAmountAvailableForGiftCardRedemption?: boolean;
  paymentMode?: { code?: string };
  /** A charge that is missing does not apply, one of 0 is free. */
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
  /** Gift cards beside products, and gift cards alone. */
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

/** The services' answer about a cart that is gone has none of these. */
export const isCartThere = ({ entries, totalItems, totalPrice }: CartAnswer) =>
  Boolean(entries || totalItems !== undefined || totalPrice);
