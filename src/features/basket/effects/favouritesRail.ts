import { put, type SagaGenerator } from 'typed-redux-saga';
import { fetchFavouritesPage } from '@/features/account/effects/favouritesPage';
import { logForDeveloper } from '@/platform/log';
import { toList } from '@/services/records';
import { watch } from '@/services/workers';
import { GET_USER_FAVIOURATE_ITEMS } from '../state/actionTypes';
import {
  type FavouriteRailEntry,
  userFaviourateItemsFailure,
  userFaviourateItemsSuccess,
} from '../state/favourites';

/** With more favourites than this, the row ends with a tile that opens the favourites page. */
const MAX_FAVOURITES_WITHOUT_LINK = 10;

/** Loads the shopper's favourites for the row of products in the basket. */
export function* loadFavouritesRail(): SagaGenerator<void> {
  const { wishlistEntries, pagination } = yield* fetchFavouritesPage<FavouriteRailEntry>({
    currentPage: 0,
    pageSize: 100,
  });
  const totalResults = pagination?.totalResults ?? 0;
  const linkTile = totalResults > MAX_FAVOURITES_WITHOUT_LINK ? [{ type: 'allfavcard' } as const] : [];
  yield* put(userFaviourateItemsSuccess({ items: [...toList(wishlistEntries), ...linkTile], totalResults }));
}

export const watchUserFavCartPageRequest = watch(
  GET_USER_FAVIOURATE_ITEMS,
  'latest',
  function* handleUserFavCartPageRequest({ isBackgroundRefresh }) {
    try {
      yield* loadFavouritesRail();
    } catch (error) {
      if (isBackgroundRefresh) throw error;
      logForDeveloper(error);
      yield* put(userFaviourateItemsFailure({ message: error instanceof Error ? error.message : '' }));
    }
  },
);
