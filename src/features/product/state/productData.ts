/** The product record of the commerce services, as far as the app reads it. Any field may be missing. */

interface Money {
  value?: number;
  currencyIso?: string;
}

export interface Stock {
  stockLevel?: number;
  /** "inStock" or, for instance, "outOfStock". */
  stockLevelStatus?: string;
}

export interface SizeVariant {
  code?: string;
  size?: string;
  stock?: Stock;
}

/** One colour of the product; of a gift card, one amount. */
export interface ProductVariant {
  code?: string;
  color?: string;
  colorImageUrl?: string;
  stock?: Stock;
  /** The colour on show. */
  isSelected?: boolean;
  variants?: SizeVariant[];
}

export interface GalleryRendition {
  /** "VIDEO" for a film. */
  format?: string;
  url?: string;
  /** A film's still picture. */
  thumbnail?: string;
  /** Whether a phone shows the film. */
  isMobile?: boolean;
}

export interface GalleryEntry {
  images?: GalleryRendition[];
  kvnProduct?: { url?: string };
}

export interface ProductData {
  code?: string;
  colorVariantCode?: string;
  /** Shared by all colours; reviews and basket requests go by it. */
  baseProduct?: string;
  name?: string;
  brand?: { name?: string; brandNote?: string; logo?: string };
  manufacturer?: string;
  concept?: { name?: string };
  categories?: { code?: string; name?: string; imageFormat?: string }[];
  allCategories?: { value?: string }[];
  breadcrumb?: { name?: string }[];
  price?: Money;
  basePrice?: Money;
  stock?: Stock;
  /** Up to this many, stock counts as low. */
  threshold?: number;
  variants?: ProductVariant[];
  galleryImages?: GalleryEntry[];
  images?: GalleryRendition[];
  isGiftCard?: boolean;
  sizeGuideCode?: string;
  /** The same product in another range of sizes. */
  extendedProductsReferences?: { referenceType?: string; target?: { code?: string } }[];
  numberOfReviews?: number;
  averageRating?: number;
  freeShippingInfo?: string;
  returnableProduct?: boolean;
  isExchangeAllowed?: boolean;
  exchangeEnabled?: boolean;
  /** In days. */
  allowExchangeDay?: string;
  allowReturnDay?: string;
  isClickCollectEligible?: boolean;
  samedayDeliveryData?: { afterBusinessClose?: boolean; description?: string };
  /** The shop brings it itself. */
  conceptDelivery?: boolean;
  showFurnitureNearStore?: boolean;
  isCustomFurniture?: boolean;
  sellerName?: string;
  styleNote?: string;
  summary?: string;
  keyBenefits?: string[];
  keyBenefitsDetails?: {
    featureDetails?: { name?: string; overviewDetail?: { key?: string; value?: string }[] }[];
  };
  disclaimer?: string;
  featureModule?: {
    code?: string;
    title?: string;
    description?: string;
    images?: { value?: { url?: string } }[];
  }[];
  extraProductDetails?: { dimensions?: string };
}
