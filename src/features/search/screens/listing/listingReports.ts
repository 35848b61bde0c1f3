/** Reports about the products of a listing, for analytics, marketing and the search service. */

import { setOpenedProductPosition } from '@/features/catalogue/state/openedProduct';
import { formatCategoryPath, parseSizeVariants } from '@/features/catalogue/state/searchRecords';
import { getListingCategoryResponse, type UnbxdProduct } from '@/features/search/state/listing';
import { getListingQuery, type ListingRouteQuery } from '@/services/navigation/routerState';
import { reportAnalyticsEvent } from '@/services/reports';
import { logMoengageEvent } from '@/services/reports/marketing';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { reportProductTap } from '@/services/reports/shoppingEvents';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';

/** Reports a view of the category, if the listing is one. Every page of the listing counts as another view. */
export function reportCategoryView(state: RootState) {
  const { cid } = getListingQuery(state);
  if (!cid) return;
  const { customerPK } = getUserInfo(state);
  const page = `categoryPath: ${formatCategoryPath(cid)}`;
  void triggerUnbxdEvent({ action: 'categoryPage', customerPK, data: { page, page_type: 'BOOLEAN' } });
  logMoengageEvent('EVENT_CATEGORY_CLICK', {
    mo_date: new Date().toISOString().slice(0, 10),
    mo_category_name: getListingCategoryResponse(state).data.name ?? '',
    mo_category_type: cid,
  });
}

/** Returns the first two parts of the path of the product's page. Analytics expects them instead of the brand. */
const getReportedBrand = ({ productUrl }: UnbxdProduct) =>
  productUrl?.split('/').filter(Boolean).slice(0, 2).join('/');

/** Converts a product to the format of analytics. `productIndex` is counted from 0 in the whole listing. */
export const toAnalyticsItem = (
  product: UnbxdProduct,
  productIndex: number,
  pageType?: ListingRouteQuery['page'],
) => ({
  item_name: product.name,
  item_id: product.productCode,
  price: product.price,
  item_brand: getReportedBrand(product),
  item_variant: product.color?.[0] ?? 'NA',
  item_list_name: pageType === 'c' ? 'Category Pages' : 'Search Page',
  index: productIndex + 1,
});

/** Reports that the shopper opens a product of the listing. */
export function reportProductClick(
  product: UnbxdProduct,
  productIndex: number,
  pageType?: ListingRouteQuery['page'],
  customerPK?: string,
) {
  const { name, price = 0, wasPrice } = product;
  setOpenedProductPosition(productIndex + 1);
  void reportProductTap({ ...toAnalyticsItem(product, productIndex, pageType), item_category: '' });
  void reportAnalyticsEvent(
    {
      eventAction: name,
      productName: name,
      productId: product.productCode,
      productColor: product.color?.[0] ?? 'NA',
      productSize: parseSizeVariants(product.childDetail).flatMap(Object.keys).join() || 'NA',
      productBrand: product.manufacturerName,
      productPosition: productIndex + 1,
      productPrice: price,
      productCatogory: 'NA',
      productDiscount: wasPrice ? wasPrice - price : 'NA',
      zeroSearchResult: 'No',
    },
    'productClickPLP',
  );
  void triggerUnbxdEvent({ data: { pid: product.uniqueId }, customerPK, action: 'click' });
}
