/** The favourites that the basket offers below its rows. */
import { put, type SagaGenerator } from 'typed-redux-saga';
import { favouritesOn } from '@/features/account/effects/favouritesPage';
import { logForDeveloper } from '@/platform/log';
import { toList } from '@/services/records';
import { watch } from '@/services/workers';
import { GET_USER_FAVIOURATE_ITEMS } from '../state/actionTypes';
import {
  type FavouriteRailEntry,
  userFaviourateItemsFailure,
  userFaviourateItemsSuccess,
} from '../state/favourites';

/** With more favourites than this, the last tile leads to their own page. */
const MAX_FAVOURITES = 10;

export function* loadFavouritesRail(): SagaGenerator<void> {
  const { wishlistEntries, pagination } = yield* favouritesOn<FavouriteRailEntry>({
    currentPage: 0,
    pageSize: 100,
  });
  const totalResults = pagination?.totalResults ?? 0;
  const more = totalResults > MAX_FAVOURITES ? [{ type: 'allfavcard' } as const] : [];
  yield* put(userFaviourateItemsSuccess({ items: [...toList(wishlistEntries), ...more], totalResults }));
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
