/** Data about the displayed product for analytics and marketing. */
import type { FavouriteReportData } from '@/features/catalogue/screens/favouriteReports';
import type { MarketingPayload } from '@/services/reports/marketingEvents';
import type { RootState } from '@/shell/store/reducers';
import { getPricePromotionResponse } from '../state/offers';
import type { ProductData } from '../state/productData';
import { getProductForm } from '../state/productForm';
import { getDisplayedColor, getProductPageResponse } from '../state/productPage';

/** Returns the code of the displayed colour, or the product's own code if it has no colours. */
export const getColorOrProductCode = ({ colorVariantCode, code }: ProductData) =>
  colorVariantCode || code || '';

export function formatStockStatus({ stock, threshold = 10 }: Pick<ProductData, 'stock' | 'threshold'>) {
  const level = stock?.stockLevel ?? 0;
  if (level <= 0) return 'OutOfStock';
  return level <= threshold ? `only ${level} left` : 'in stock';
}

/** Returns what is reported to marketing when the shopper views the product, or adds it to the cart or favourites. */
export function getProductMarketingData(
  state: RootState,
  { price, basePrice }: Pick<ProductData, 'price' | 'basePrice'> = getPricePromotionResponse(state).data,
): MarketingPayload<'EVENT_CONTENT_VIEW'> {
  const { data: product } = getProductPageResponse(state);
  const { size, color } = getProductForm(state);
  const { value: currentPrice = 0 } = price ?? {};
  const { value: originalPrice = 0 } = basePrice ?? {};
  const [category] = product.categories ?? [];
  return {
    mo_date: new Date().toISOString().slice(0, 10),
    mo_prod_id: getColorOrProductCode(product),
    mo_price: currentPrice,
    mo_currency: price?.currencyIso ?? 'INR',
    mo_prod_name: product.name ?? '',
    mo_quantity: 1,
    image: product.galleryImages?.[0]?.images?.[0]?.url ?? '',
    'Stock status': formatStockStatus(product),
    'Price status':
      currentPrice < originalPrice
        ? `Original price ${originalPrice} / Discounted price ${currentPrice}`
        : '',
    Size: size.size ?? '',
    color: color.color ?? '',
    'brand/concept': `${product.manufacturer ?? product.brand?.name ?? ''}/${product.concept?.name ?? ''}`,
    ...(category && { category_name: category.name ?? '', mo_category_type: category.code ?? '' }),
  };
}

interface Prices {
  price?: { value?: number };
  basePrice?: { value?: number };
}

/** Returns the discount for analytics, in whole percents. Half a percent is rounded down: 12.5% becomes "12%". */
export function formatReportedDiscount({ price, basePrice }: Prices) {
  const { value: currentPrice = 0 } = price ?? {};
  const { value: originalPrice = 0 } = basePrice ?? {};
  if (!originalPrice || currentPrice === originalPrice) return 'No Discount';
  return `${Math.abs(Math.round(((currentPrice - originalPrice) / originalPrice) * 100))}%`;
}

/**
 * Returns the product in the format of analytics, whose additional fields are numbered: `dimension9` and so on. The
 * caller passes the prices, because those of a gift card come from another response.
 */
export function getProductAnalyticsItem(state: RootState, prices: Prices) {
  const { data: product } = getProductPageResponse(state);
  const { size, color, qty } = getProductForm(state);
  const [category] = product.categories ?? [];
  return {
    item_name: product.name ?? '',
    item_id: color.colorVariantCode ?? '',
    price: prices.price?.value ?? 0,
    item_brand: product.manufacturer || product.brand?.name || '',
    item_variant: color.color ?? '',
    quantity: qty,
    dimension9: product.code,
    dimension12: 'PDP',
    dimension13: category?.code,
    dimension14: category?.name,
    dimension16: size.size || 'Not applicable',
    dimension17: color.stock?.stockLevelStatus === 'inStock' ? 'In stock' : 'Out of stock',
    dimension18: color.color ?? '',
    dimension19: formatReportedDiscount(prices),
  };
}

/** Returns the names of the product's first three categories. The most general one comes first. */
export function getAnalyticsCategories({ allCategories = [] }: ProductData) {
  const [first, second, third] = allCategories;
  return { item_category: first?.value, item_category2: second?.value, item_category3: third?.value };
}

/** Returns what is reported when the shopper taps the favourite button on the product's images. */
export function getFavouriteReportData(state: RootState): FavouriteReportData {
  const { data: product } = getProductPageResponse(state);
  const { price, basePrice, breadcrumb, brand } = product;
  const displayedColor = getDisplayedColor(state);
  return {
    analytics: {
      eventLabel: 'PDP',
      pageType: 'PDP',
      productColor: getProductForm(state).color.color || 'NA',
      // Contains all sizes of the displayed colour, not the chosen size.
      productSize: displayedColor?.variants?.map(({ size }) => size).join() || 'NA',
      productCatogory: breadcrumb?.at(-1)?.name ?? 'NA',
      productBrand: brand?.name ?? '',
      productPrice: price?.value,
      productDiscount: basePrice?.value ? basePrice.value - (price?.value ?? 0) : 'NA',
    },
    marketing: getProductMarketingData(state, product),
  };
}
