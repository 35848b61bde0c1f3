/** Converts products to the records that the search service sends. */
import type { RecommendedProduct } from '@/features/catalogue/state/recommendations';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { getCouponPrice, getEmployeePrice, isCouponApplicable } from '../../business/prices';
import { getStock } from '../../business/stock';
import { getColourVariants } from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { getDiscountPercent, getProductPath, type Product } from '../../catalogue/products';
import { getBrandLogoUrl } from '../images';

const DAY_MS = 86400000;

function toPriceFields(product: Product) {
  const { price, wasPrice, memberPrice } = product;
  const prices = { price, wasPrice, employeePrice: getEmployeePrice(product), membershipPrice: memberPrice };
  if (!isCouponApplicable(product)) return prices;
  return {
    ...prices,
    bestPrice: getCouponPrice(price),
    employeeBestPrice: getCouponPrice(prices.employeePrice),
    membershipBestPrice: memberPrice && getCouponPrice(memberPrice),
  };
}

export function toSearchDocument(product: Product): UnbxdProduct {
  const { code, concept, name, brand, categories, drawing, sizes, imageUrls, badge } = product;
  const [, colour] = drawing;
  const [, , subCategory] = categories;
  const hasBrandPage = campaigns[concept].brands.some(({ name }) => name === brand);
  return {
    ...toPriceFields(product),
    uniqueId: code,
    productCode: code,
    concept,
    name,
    manufacturerName: brand,
    productType: subCategory.title,
    productUrl: getProductPath(product),
    summary: product.description,
    createDate: new Date(Date.now() - product.age * DAY_MS).toISOString(),
    percentageDiscount: getDiscountPercent(product),
    color: [colour],
    // Other colours of the product, each as `productCode#colour#imageUrl`.
    sibiling: getColourVariants(product)
      .filter((variant) => variant !== product)
      .map(({ code, drawing: [, colour], imageUrls: [imageUrl] }) => [code, colour, imageUrl].join('#')),
    // Sizes, each as `productCode#size#sizeCode#stock`.
    childDetail: sizes.map((size) => [code, size.size, size.code, getStock(size)].join('#')),
    imageUrl: imageUrls.slice(0, 1),
    gallaryImages: [...imageUrls],
    // The badge as `isInvisible,isVisible,style,text,position`. Position 3 is the lower left corner of the image.
    badgeVisible: badge ? [`,true,${badge.toLowerCase()},${badge},3`] : [],
    sislogo: hasBrandPage ? getBrandLogoUrl(brand) : undefined,
    inStock: '1',
    approvalStatus: '1',
  };
}

export const toRecommendedProduct = (product: Product): RecommendedProduct => ({
  ...toPriceFields(product),
  uniqueId: product.code,
  productCode: product.code,
  title: product.name,
  imageUrl: product.imageUrls.slice(0, 1),
  productUrl: getProductPath(product),
});
