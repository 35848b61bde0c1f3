import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { resetAddToBasketState } from '@/features/basket/state/addToBasket';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import { createStyles } from '@/ui/theme';
import { getHiddenProps } from '@/ui/views/Overlay';
import { Spinner, useIsLongWait } from '@/ui/views/Spinner';
import {
  FAVOURITE_PAGE_SIZE,
  type FavouritesPage,
  type FavouritesRequest,
  getFavouritesPage,
  getUserFavouritesProcessing,
  loadFavouritesPage,
} from '../../state/favouritesPage';
import { FavouritesListSection } from './FavouritesListSection';
import { EmptyFavourites, FavouritesError } from './FavouritesNotice';

/** Loads the favourites at each visit to the screen, because the shopper may have changed them on another screen. */
function useFavouritesPage() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const favourites = useSelector(getFavouritesPage);
  const lastRequest = useRef<FavouritesRequest>({ currentPage: 0, pageSize: FAVOURITE_PAGE_SIZE });

  const loadPage = (currentPage = lastRequest.current.currentPage) => {
    lastRequest.current = { ...lastRequest.current, currentPage };
    dispatch(loadFavouritesPage(lastRequest.current));
  };
  const loadOnFocus = useEffectEvent(() => {
    // Clear the result of the last product that was added to the basket, because it belongs to an earlier screen.
    dispatch(resetAddToBasketState());
    loadPage();
  });
  useEffect(() => {
    if (isFocused) loadOnFocus();
  }, [isFocused]);
  useRefreshAfterAbsence(() => {
    if (favourites.apiStatus === 'LOADING') return;
    dispatch({ ...loadFavouritesPage(lastRequest.current), isBackgroundRefresh: true });
  });

  // The loaded page may be another one than requested: after its last favourite was removed, for example.
  const rememberLoadedPage = useEffectEvent(() => {
    const loadedPage: FavouritesRequest = favourites.pagination;
    // If this screen isn't focused, another favourites screen covers it and has requested that page.
    if (isFocused) lastRequest.current = { ...lastRequest.current, ...loadedPage };
  });
  useEffect(() => rememberLoadedPage(), [favourites]);

  return { favourites, loadPage };
}

/**
 * Returns the last page of favourites that was loaded since the screen opened, or the error of that request. It is
 * undefined before the first response, and after a sign-out. `isWaiting` says whether a newer page is being loaded.
 */
function useLastLoadedFavourites(favourites: FavouritesPage) {
  const isProcessing = useSelector(getUserFavouritesProcessing);
  const [favouritesAtOpening] = useState(favourites);
  const [lastLoadedFavourites, setLastLoadedFavourites] = useState<FavouritesPage>();

  // The status is empty until the first request, and again after a sign-out.
  const isNotRequested = favourites.apiStatus === '';
  const isLoading = favourites.apiStatus === 'LOADING';
  // The store may still contain favourites from an earlier visit, which may be outdated.
  const isFromEarlierVisit = favourites === favouritesAtOpening;
  const isWaiting = isProcessing || isNotRequested || isLoading || isFromEarlierVisit;

  let newestFavourites = isWaiting ? lastLoadedFavourites : favourites;
  if (isNotRequested) newestFavourites = undefined;
  if (newestFavourites !== lastLoadedFavourites) setLastLoadedFavourites(newestFavourites);
  return { lastLoadedFavourites: newestFavourites, isWaiting };
}

/** Page with the shopper's favourites, which they can open, remove or add to the basket. */
export default function Favourites() {
  const { favourites, loadPage } = useFavouritesPage();
  const { lastLoadedFavourites, isWaiting } = useLastLoadedFavourites(favourites);
  const showsSpinner = useIsLongWait(isWaiting);

  return (
    <View style={styles.screen}>
      {lastLoadedFavourites && (
        <View style={styles.screen} {...getHiddenProps(isWaiting)}>
          <FavouritesContent favourites={lastLoadedFavourites} loadPage={loadPage} />
        </View>
      )}
      {showsSpinner && (
        <View testID="fav_modal_container" style={[styles.overlay, lastLoadedFavourites && styles.dimmed]}>
          <View testID="fav_loader_container" style={styles.box}>
            <Spinner testID="fav_loader_indicator" />
          </View>
        </View>
      )}
    </View>
  );
}

function FavouritesContent({ favourites, loadPage }: ReturnType<typeof useFavouritesPage>) {
  const { apiStatus, pagination } = favourites;
  const { currentPage = 0, totalPages = 0, totalResults = 0 } = pagination;
  if (apiStatus === 'ERROR') return <FavouritesError />;
  // The response may lack the number of results. If the page exists, there are favourites all the same.
  const doesPageExist = currentPage < totalPages;
  if (totalResults === 0 && !doesPageExist) return <EmptyFavourites />;
  return <FavouritesListSection key={currentPage} favourites={favourites} handlePageChange={loadPage} />;
}

const styles = createStyles(({ palette }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  overlay: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  dimmed: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  box: { padding: 24, borderRadius: 12, backgroundColor: palette.background.white },
}));
