/** The lines of a basket as its pages show them. */

export interface CartItemImages {
  product?: string;
  carousel?: string;
}

/** What is wrong with one line, in the words of each place that shows it. */
export interface CartItemError {
  statusId: string;
  statusCode: string;
  imageHighliterText: string;
  itemLevelMessage: string;
  cartLevelMessage: string;
}

interface CommonEntry {
  name: string;
  color: string;
  size: string;
  /** What one of it costs, and the whole line. */
  basePrice: number;
  totalPrice: number;
  mrp: number;
  offerPrice: number;
  savings: number;
  appliedVoucherData: { isVoucherApplicable?: boolean; voucherCode?: string }[];
  deliveryEstimateTatData: { tatDeliveryEstimatedDateMessage?: string; tatDeliveryEstimate?: string };
  /** Position among the basket's lines; an item of a combo has its combo's. */
  cartEntryIndex: number;
}

export interface CartItem extends CommonEntry {
  isCombo: false;
  /** What the services call the line by. */
  entryNumber: number | null;
  concept: { code: string; name: string; imageUrl: string };
  baseProduct: string;
  colorVariantCode: string;
  code: string;
  brand: string;
  images: CartItemImages;
  storeColor: string;
  storeSize: string;
  quantity: number;
  /** The most that one order may hold of it. */
  threshold?: number;
  price: number;
  stockLevel: number;
  url: string;
  error: CartItemError | null;
  isReturnableProduct: boolean | null;
  /** Both windows in days. */
  returnWindow: number | null;
  isExchangeAllowed: boolean;
  exchangeWindow: number | null;
  exchangeEnabled: boolean;
  /** A membership that is sold as a product. */
  isSubscriptionItem: boolean;
  isGiftCard: boolean;
  bestPrice: boolean;
  receiverName: string;
  receiverEmail: string;
  sellerName: string | null;
  /** Comes with the furniture delivery, not by parcel. */
  conceptDelivery: boolean;
  isAvailableOnline: boolean;
  promotionApplied: boolean;
  promotionDesc: string;
  categories: { name?: string; code?: string }[];
  allCategories: { value?: string }[];
  membershipDiscounts: number;
}

/** Several products under one promotion. */
export interface CartCombo extends CommonEntry {
  isCombo: true;
  images: CartItemImages[];
  entries: CartItem[];
}

export type FormattedCartEntry = CartItem | CartCombo;
