import { put, type SagaGenerator } from 'typed-redux-saga';
import { fetchFavouritesPage } from '@/features/account/effects/favouritesPage';
import { logForDeveloper } from '@/platform/log';
import { toList } from '@/services/records';
import { watch } from '@/services/workers';
import { GET_USER_FAVIOURATE_ITEMS } from '../state/actionTypes';
import {
  type FavouriteRailEntry,
  loadBasketFavouritesFailure,
  loadBasketFavouritesSuccess,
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
  yield* put(loadBasketFavouritesSuccess({ items: [...toList(wishlistEntries), ...linkTile], totalResults }));
}

export const watchLoadBasketFavourites = watch(
  GET_USER_FAVIOURATE_ITEMS,
  'latest',
  function* handleLoadBasketFavourites({ isBackgroundRefresh }) {
    try {
      yield* loadFavouritesRail();
    } catch (error) {
      if (isBackgroundRefresh) throw error;
      logForDeveloper(error);
      yield* put(loadBasketFavouritesFailure({ message: error instanceof Error ? error.message : '' }));
    }
  },
);

/** Names under which the web shop uses this code. */
export { watchLoadBasketFavourites as watchUserFavCartPageRequest };
