/**
 * Converts products to the backend's records. There are two for each product: one with the details, which are the same
 * for all shoppers, and one with prices and stock.
 */
import type { GalleryEntry, GalleryRendition, ProductData } from '@/features/product/state/productData';
import { DELIVERY_CHARGES } from '../../../business/basket';
import { isLargeCity } from '../../../business/cities';
import { getReturnPeriods, offersStorePickup } from '../../../business/delivery';
import type { Buyer } from '../../../business/membership';
import { getPrice } from '../../../business/prices';
import {
  getDimensions,
  getSellerName,
  getSpecifications,
  getStyleNote,
} from '../../../business/productDetails';
import { getRating } from '../../../business/reviews';
import { getSizeGuideCode } from '../../../business/sizeGuides';
import { getStock, getTotalStock, LOW_STOCK } from '../../../business/stock';
import { findProduct, getColourVariants } from '../../../catalogue';
import { campaigns } from '../../../catalogue/campaigns';
import type { Product } from '../../../catalogue/products';
import { shops } from '../../../shops';
import { getBrandLogoUrl, getShopVideoUrl, resizeImageUrl } from '../../images';

/** The fashion shops have portrait images, the others have square ones. */
const getImageFormat = ({ concept }: Product) => (shops[concept].hasPortraitImages ? 'portrait' : 'square');

/** Width and height in pixels of the backend's image formats. */
const IMAGE_SIZES = {
  kvnMobileProductRect: [780, 1054],
  kvnMobileProduct: [780, 780],
  kvnMobileZoom: [1170, 1581],
  thumbnailRetina: [160, 216],
  thumbnail: [160, 216],
  carouselRect: [333, 450],
  carousel: [333, 333],
} as const;
type ImageFormat = keyof typeof IMAGE_SIZES;

/** Returns an image in one of the backend's formats. `isSquare` replaces the format's height by its width. */
export function createImage(url: string, format: ImageFormat, isSquare = false): GalleryRendition {
  const [width, height] = IMAGE_SIZES[format];
  return { format, url: resizeImageUrl(url, width, isSquare ? width : height) };
}

const IMAGE_FORMATS = Object.keys(IMAGE_SIZES) as ImageFormat[];

function createGallery({ imageUrls, special, concept }: Product): GalleryEntry[] {
  const isSquare = !shops[concept].hasPortraitImages;
  const images: GalleryEntry[] = imageUrls.map((url) => ({
    images: IMAGE_FORMATS.map((format) => createImage(url, format, isSquare)),
    kvnProduct: { url: resizeImageUrl(url, 780, 780) },
  }));
  if (!special.hasVideo) return images;
  const [firstImageUrl = ''] = imageUrls;
  const video = {
    format: 'VIDEO',
    url: getShopVideoUrl(concept),
    thumbnail: createImage(firstImageUrl, 'kvnMobileProductRect', isSquare).url,
    isMobile: true,
  };
  // The video comes after the first image.
  return images.toSpliced(1, 0, { images: [video], kvnProduct: { url: firstImageUrl } });
}

export const toStockRecord = (stockLevel: number) => ({
  stockLevel,
  stockLevelStatus: stockLevel ? 'inStock' : 'outOfStock',
});

/** Returns the sizes that the shopper can choose from. Returns none if the product has a single size. */
const getSelectableSizes = ({ sizes }: Product) => (sizes.length > 1 ? sizes : []);

/** Returns the description, and the product's details as a table. A few kinds of products have a short list instead. */
function createDescription(product: Product): Partial<ProductData> {
  const { description, kind, care, material, special } = product;
  if (!description) return {};
  const summary = `<p>${description}</p>`;
  const hasTableOfDetails = kind !== 'beauty' && kind !== 'toy' && !special.isGiftCard;
  if (!hasTableOfDetails) return { summary, keyBenefits: [material, care] };
  return {
    summary,
    keyBenefitsDetails: {
      featureDetails: [
        {
          name: 'Product details',
          overviewDetail: getSpecifications(product).map(([key, value]) => ({ key, value })),
        },
      ],
    },
    disclaimer: 'Colours may look a little different on your screen.',
  };
}

/** Creates the illustrated highlights of a product. Only Nesterra has them. */
function createFeatures({ concept, code, material, care, imageUrls, description, special }: Product) {
  if (concept !== 'nesterra' || !description || special.isGiftCard) return [];
  const features = [
    { title: material, description: 'A material that becomes more beautiful over the years.', imageIndex: 3 },
    { title: 'Easy to look after', description: `${care}.`, imageIndex: 1 },
  ];
  return features.map(({ title, description, imageIndex }) => ({
    code: `${code}-${imageIndex}`,
    title,
    description,
    images: [{ value: { url: resizeImageUrl(imageUrls[imageIndex] ?? imageUrls[0] ?? '', 780, 780) } }],
  }));
}

/**
 * Returns a reference to the product that has the same style in plus sizes. For a product in plus sizes, returns a
 * reference to the regular sizes. The list is empty if there is no such product.
 */
function getReferenceToOtherSizes({
  special: { otherSizes },
}: Product): ProductData['extendedProductsReferences'] {
  const product = otherSizes && findProduct(otherSizes.style);
  if (!product) return [];
  return [{ referenceType: otherSizes.isPlus ? 'PLUS_SIZE' : 'REGULAR', target: { code: product.code } }];
}

/** Converts a product to the record with its details, which are the same for all shoppers. */
export function toProductDetailsRecord(product: Product): ProductData {
  const { code, style, name, brand, concept, categories, special, imageUrls } = product;
  const { returnDays, exchangeDays } = getReturnPeriods(product);
  const { count, average } = getRating(product);
  const dimensions = getDimensions(product);
  const hasBrandPage = campaigns[concept].brands.some(({ name }) => name === brand);
  const isDeliveredByVan = Boolean(special.vanDelivery);
  return {
    code,
    colorVariantCode: code,
    baseProduct: style,
    name,
    brand: {
      name: brand,
      logo: hasBrandPage ? getBrandLogoUrl(brand) : '',
      brandNote: hasBrandPage ? `${brand} runs true to size.` : '',
    },
    manufacturer: brand,
    concept: { name: shops[concept].name },
    categories: categories
      .toReversed()
      .map(({ id, title }) => ({ code: id, name: title, imageFormat: getImageFormat(product) })),
    allCategories: categories.map(({ title }) => ({ value: title })),
    breadcrumb: categories.map(({ title }) => ({ name: title })),
    variants: getColourVariants(product).map((variant) => ({
      code: variant.code,
      // Gift cards have amounts instead of colours. The app adds the currency symbol itself.
      color: variant.colour.replace('₹', ''),
      colorImageUrl: resizeImageUrl(variant.imageUrls[0] ?? '', 120, 120),
      isSelected: variant === product,
      variants: getSelectableSizes(variant).map(({ code, size }) => ({ code, size })),
    })),
    galleryImages: createGallery(product),
    images: imageUrls.slice(0, 1).map((imageUrl) => createImage(imageUrl, 'carousel')),
    isGiftCard: Boolean(special.isGiftCard),
    sizeGuideCode: getSizeGuideCode(product),
    extendedProductsReferences: getReferenceToOtherSizes(product),
    numberOfReviews: count,
    averageRating: average,
    freeShippingInfo:
      special.isGiftCard || isDeliveredByVan
        ? ''
        : `Free shipping on orders above ₹${DELIVERY_CHARGES.freeFrom}`,
    returnableProduct: returnDays > 0,
    allowReturnDay: returnDays ? String(returnDays) : '',
    isExchangeAllowed: exchangeDays > 0,
    allowExchangeDay: exchangeDays ? String(exchangeDays) : '',
    isClickCollectEligible: offersStorePickup(concept) && !special.isGiftCard && !isDeliveredByVan,
    conceptDelivery: isDeliveredByVan,
    showFurnitureNearStore: isDeliveredByVan,
    isCustomFurniture: special.vanDelivery === 'made to order',
    sellerName: getSellerName(product),
    styleNote: getStyleNote(product),
    ...createDescription(product),
    featureModule: createFeatures(product),
    extraProductDetails: {
      dimensions: dimensions
        ? `<ul>${dimensions.map(([label, value]) => `<li><span>${label}</span>${value}</li>`).join('')}</ul>`
        : '',
    },
  };
}

/**
 * Converts a product to the record with its prices for one shopper, and its stock. Colours and sizes have the same
 * order as in the record of `toProductDetailsRecord`, because the app combines the two records by index.
 */
export function toPriceAndStockRecord(product: Product, shopper?: Buyer, pincode = ''): ProductData {
  const { value, mrp } = getPrice(product, shopper);
  return {
    code: product.code,
    price: { value, currencyIso: 'INR' },
    basePrice: { value: mrp, currencyIso: 'INR' },
    stock: toStockRecord(getTotalStock(product)),
    threshold: LOW_STOCK,
    variants: getColourVariants(product).map((variant) => ({
      stock: toStockRecord(getTotalStock(variant)),
      variants: getSelectableSizes(variant).map((size) => ({ stock: toStockRecord(getStock(size)) })),
    })),
    exchangeEnabled: getReturnPeriods(product).exchangeDays > 0 && (!pincode || isLargeCity(pincode)),
  };
}
