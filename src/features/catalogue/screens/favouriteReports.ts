/** What the services that count are told when a heart is tapped. */
import { NavigationService } from '@/services/navigation/navigationService';
import { getQueryParamsFromRouterStateSelector } from '@/services/navigation/routerState';
import { newGaEventTracker } from '@/services/reports';
import type { AnalyticsEventData } from '@/services/reports/kinds';
import { logMoengageEvent } from '@/services/reports/marketing';
import type { Payload } from '@/services/reports/marketingEvents';
import type { RootState } from '@/shell/store/reducers';
import type { FavouriteChange } from '../state/favouriteCodes';

/** What the product's own page knows beyond a tile. */
export interface FavouriteFacts {
  analytics: AnalyticsEventData;
  marketing: Payload<'EVENT_ADD_TO_WISHLIST'>;
}

const LISTING_CATEGORIES = { search: 'Search', c: 'Category', s: '' };

export function reportFavourite(state: RootState, change: FavouriteChange, facts?: FavouriteFacts) {
  const { productcode, type, name, price, imageUrl } = change;
  const event = `${type} fav`;
  const pageName = NavigationService.getCurrentRouteName();
  const isListing = pageName === 'Listing';
  if (!isListing && !facts) {
    void newGaEventTracker({ eventAction: 'Favorites', eventLabel: event, pageName }, 'addRemoveFav');
    return;
  }
  const { page } = getQueryParamsFromRouterStateSelector(state);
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
    ...facts?.analytics,
  };
  void newGaEventTracker({ eventAction: event, ...product }, 'addRemoveFavPdp');
  logMoengageEvent(type === 'ADD' ? 'EVENT_ADD_TO_WISHLIST' : 'EVENT_REMOVE_FROM_WISHLIST', {
    mo_date: new Date().toISOString().slice(0, 10),
    mo_prod_id: productcode,
    mo_price: price,
    mo_currency: 'INR',
    mo_prod_name: name,
    mo_quantity: 1,
    image: imageUrl,
    ...facts?.marketing,
  });
}
