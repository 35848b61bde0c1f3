/** The backend's product record, with the fields that the app uses. Any field may be missing. */

interface Money {
  value?: number;
  currencyIso?: string;
}

export interface Stock {
  stockLevel?: number;
  /** For example "inStock" or "outOfStock". */
  stockLevelStatus?: string;
}

export interface SizeVariant {
  code?: string;
  size?: string;
  stock?: Stock;
}

/** A colour of the product, or an amount of a gift card. */
export interface ProductVariant {
  code?: string;
  color?: string;
  colorImageUrl?: string;
  stock?: Stock;
  /** Whether the product page shows this colour. */
  isSelected?: boolean;
  variants?: SizeVariant[];
}

export interface GalleryRendition {
  /** "VIDEO" for a video. Otherwise, the name of an image size. */
  format?: string;
  url?: string;
  /** Preview image of a video. */
  thumbnail?: string;
  /** Whether phones show the video. */
  isMobile?: boolean;
}

export interface GalleryEntry {
  images?: GalleryRendition[];
  kvnProduct?: { url?: string };
}

export interface ProductData {
  code?: string;
  colorVariantCode?: string;
  /** Code that all colours share. Used in requests for reviews and the cart. */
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
  /** Highest stock level that counts as low. */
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
  /** Number of days in which the product can be exchanged. */
  allowExchangeDay?: string;
  /** Number of days in which the product can be returned. */
  allowReturnDay?: string;
  isClickCollectEligible?: boolean;
  samedayDeliveryData?: { afterBusinessClose?: boolean; description?: string };
  /** Whether the shop itself delivers the product. */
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
