import { GET_USER_FAVOURITE_LIST_API_METHOD_NAME } from '@/config/appConstants';
import { type QueryParameters, sendBackendRequest } from '@/services/http';
import type { FavouritesRequest, Pagination } from '../state/favouritesPage';

export interface FavouritesResponse<Entry> {
  wishlistEntries?: Entry[];
  pagination?: Partial<Pagination>;
}

export const sendFavouritesRequest = <Entry>(
  { currentPage, pageSize, segments }: FavouritesRequest & { segments: QueryParameters },
  { token }: { token: string },
) =>
  sendBackendRequest<FavouritesResponse<Entry>>({
    apiName: GET_USER_FAVOURITE_LIST_API_METHOD_NAME,
    path: ['customer', 'wishlist', 'current', 'api'],
    query: { currentPage, pageSize, fields: 'FULL', ...segments },
    token,
  });

/** Names under which the web shop uses this code. */
export { sendFavouritesRequest as fetchLoginUserFavouriteListApi };
