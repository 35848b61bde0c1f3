/** Products as the search service stores them. */
import type { RecommendedProduct } from '@/features/catalogue/state/recommendations';
import type { UnbxdProduct } from '@/features/search/state/listing';
import { employeePrice, takesCoupon, withCoupon } from '../../business/prices';
import { inStock } from '../../business/stock';
import { coloursOf } from '../../catalogue';
import { campaigns } from '../../catalogue/campaigns';
import { discountOf, type Product, productPath } from '../../catalogue/products';
import { getBrandLogoUrl } from '../pictures';

const MS_PER_DAY = 86400000;

function toPriceFields(product: Product) {
  const { price, wasPrice, memberPrice } = product;
  const paid = { price, wasPrice, employeePrice: employeePrice(product), membershipPrice: memberPrice };
  if (!takesCoupon(product)) return paid;
  return {
    ...paid,
    bestPrice: withCoupon(price),
    employeeBestPrice: withCoupon(paid.employeePrice),
    membershipBestPrice: memberPrice && withCoupon(memberPrice),
  };
}

export function toSearchDocument(product: Product): UnbxdProduct {
  const { code, concept, name, brand, categories, item, sizes, pictures, badge } = product;
  const hasCorner = campaigns[concept].brands.some((one) => one.name === brand);
  return {
    ...toPriceFields(product),
    uniqueId: code,
    productCode: code,
    concept,
    name,
    manufacturerName: brand,
    productType: categories[2].title,
    productUrl: productPath(product),
    summary: product.description,
    createDate: new Date(Date.now() - product.age * MS_PER_DAY).toISOString(),
    percentageDiscount: discountOf(product),
    color: [item[1]],
    sibiling: coloursOf(product)
      .filter((one) => one !== product)
      .map((one) => [one.code, one.item[1], one.pictures[0]].join('#')),
    childDetail: sizes.map((one) => [code, one.size, one.code, inStock(one)].join('#')),
    imageUrl: pictures.slice(0, 1),
    gallaryImages: [...pictures],
    badgeVisible: badge ? [`,true,${badge.toLowerCase()},${badge},3`] : [],
    sislogo: hasCorner ? getBrandLogoUrl(brand) : undefined,
    inStock: '1',
    approvalStatus: '1',
  };
}

export const toRecommendedProduct = (product: Product): RecommendedProduct => ({
  ...toPriceFields(product),
  uniqueId: product.code,
  productCode: product.code,
  title: product.name,
  imageUrl: product.pictures.slice(0, 1),
  productUrl: productPath(product),
});
