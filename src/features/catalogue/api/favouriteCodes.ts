import { GET_FAVOURITES_ITEM_CODES_API_METHOD_NAME } from '@/config/appConstants';
import { sendBackendRequest } from '@/services/http';
import type { FavouriteChange, FavouriteProductCodes } from '../state/favouriteCodes';

const getWishlistPath = (resource: string) => ['customer', 'wishlist', 'current', resource];

/** Fetches the product codes of the shopper's favourites. `ts` is the version of the list that the app already has. */
export const fetchFavouriteCodes = (
  { ts = '' }: { ts?: FavouriteProductCodes['lastModifiedTime'] },
  { token }: { token: string },
) =>
  sendBackendRequest<FavouriteProductCodes>({
    apiName: GET_FAVOURITES_ITEM_CODES_API_METHOD_NAME,
    path: getWishlistPath('getProductCodes'),
    query: { modifiedTS: ts },
    token,
  });

/**
 * Adds or removes a favourite. `geosegment` is the region of the shopper's delivery location, if they have chosen one.
 */
export const saveFavouriteChange = (
  { productcode, type, geosegment }: FavouriteChange & { geosegment?: string },
  { token }: { token: string },
) =>
  sendBackendRequest<{ success?: boolean }>({
    method: type === 'ADD' ? 'POST' : 'DELETE',
    isRepeatable: true,
    path: getWishlistPath(type === 'ADD' ? 'addProduct' : 'removeProduct'),
    query: { productcode, geosegment: geosegment || undefined },
    token,
    // The change has also succeeded if the response isn't JSON.
    textAllowed: true,
  });

/** Names under which the web shop uses this code. */
export { fetchFavouriteCodes as userFavApi, saveFavouriteChange as favApi };
