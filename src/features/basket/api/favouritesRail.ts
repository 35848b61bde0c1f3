import { GET_USER_FAVOURITE_LIST_API_METHOD_NAME } from '@/config/appConstants';
import { commerceRequest, type Query } from '@/services/http';
import type { FavouriteRailEntry } from '../state/favourites';

interface Answer {
  wishlistEntries?: FavouriteRailEntry[];
  pagination?: { totalResults?: number };
}

export const fetchUserFavouriteListApi = ({ segments }: { segments: Query }, { token }: { token: string }) =>
  commerceRequest<Answer>({
    apiName: GET_USER_FAVOURITE_LIST_API_METHOD_NAME,
    path: ['customer', 'wishlist', 'current', 'api'],
    query: { currentPage: 0, pageSize: 100, fields: 'FULL', ...segments },
    token,
  });
