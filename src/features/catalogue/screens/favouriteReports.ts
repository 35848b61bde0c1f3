/** Reports to analytics and marketing that the shopper has added or removed a favourite. */
import { NavigationService } from '@/services/navigation/navigationService';
import { getListingQuery } from '@/services/navigation/routerState';
import { reportAnalyticsEvent } from '@/services/reports';
import type { AnalyticsEventData } from '@/services/reports/eventDefinitions';
import { logMoengageEvent } from '@/services/reports/marketing';
import type { MarketingPayload } from '@/services/reports/marketingEvents';
import type { RootState } from '@/shell/store/reducers';
import type { FavouriteChange } from '../state/favouriteCodes';

/** Details that only the product page knows. They replace the values that other pages report to analytics. */
export interface FavouriteReportData {
  analytics: AnalyticsEventData;
  marketing: MarketingPayload<'EVENT_ADD_TO_WISHLIST'>;
}

/** Names that analytics uses for the types of listings. Listings with a search term in their path ("s") have no name. */
const LISTING_CATEGORIES = { search: 'Search', c: 'Category', s: '' };

export function reportFavouriteChange(
  state: RootState,
  change: FavouriteChange,
  productDetails?: FavouriteReportData,
) {
  const { productcode, type, name, price, imageUrl } = change;
  const changeName = `${type} fav`;
  const pageName = NavigationService.getCurrentRouteName();
  const isListing = pageName === 'Listing';
  // A tap elsewhere, such as in a rail of recommendations, is reported without the product.
  if (!isListing && !productDetails) {
    void reportAnalyticsEvent({ eventAction: 'Favorites', eventLabel: changeName, pageName }, 'addRemoveFav');
    return;
  }
  const { page } = getListingQuery(state);
  const category = isListing && page ? LISTING_CATEGORIES[page] : '';
  const product = {
    productName: name,
    productId: productcode,
    productColor: 'NA',
    productSize: 'NA',
    productCatogory: 'NA',
    productPrice: price,
    productDiscount: 'NA',
    eventLabel: category,
    pageType: category,
    ...productDetails?.analytics,
  };
  void reportAnalyticsEvent({ eventAction: changeName, ...product }, 'addRemoveFavPdp');
  logMoengageEvent(type === 'ADD' ? 'EVENT_ADD_TO_WISHLIST' : 'EVENT_REMOVE_FROM_WISHLIST', {
    mo_date: new Date().toISOString().slice(0, 10),
    mo_prod_id: productcode,
    mo_price: price,
    mo_currency: 'INR',
    mo_prod_name: name,
    mo_quantity: 1,
    image: imageUrl,
    ...productDetails?.marketing,
  });
}
