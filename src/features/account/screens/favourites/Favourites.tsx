/** Page with the shopper's favourites, which they can open, remove or add to the basket. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { addToBasketInitState } from '@/features/basket/state/addToBasket';
import { useRefreshAfterAbsence } from '@/services/backgroundRefresh/useRefreshAfterAbsence';
import { createStyles } from '@/ui/theme';
import { getHiddenProps } from '@/ui/views/Overlay';
import { Spinner, useLongWait } from '@/ui/views/Spinner';
import {
  FAVOURITE_PAGE_SIZE,
  type FavouritesRequest,
  getUserFavouriteItems,
  getUserFavouritesData,
  getUserFavouritesProcessing,
} from '../../state/favouritesPage';
import { FavouritesListSection } from './FavouritesListSection';
import { EmptyFavourites, FavouritesError } from './FavouritesNotice';

/**
 * Loads the favourites whenever the screen gets the focus, because the shopper may have changed them on another screen.
 */
function useFavouritesPage() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const favourites = useSelector(getUserFavouritesData);
  const lastRequest = useRef<FavouritesRequest>({ currentPage: 0, pageSize: FAVOURITE_PAGE_SIZE });

  const openPage = (currentPage = lastRequest.current.currentPage) => {
    lastRequest.current = { ...lastRequest.current, currentPage };
    dispatch(getUserFavouriteItems(lastRequest.current));
  };
  const loadOnFocus = useEffectEvent(() => {
    dispatch(addToBasketInitState());
    openPage();
  });
  useEffect(() => {
    if (isFocused) loadOnFocus();
  }, [isFocused]);
  useRefreshAfterAbsence(() => {
    if (favourites.apiStatus === 'LOADING') return;
    dispatch({ ...getUserFavouriteItems(lastRequest.current), isBackgroundRefresh: true });
  });

  const rememberPage = useEffectEvent(() => {
    // Without the focus, the response belongs to another favourites screen that covers this one.
    if (isFocused) lastRequest.current = { ...lastRequest.current, ...favourites.pagination };
  });
  useEffect(() => rememberPage(), [favourites]);

  return { favourites, openPage };
}

export default function Favourites() {
  const { favourites, openPage } = useFavouritesPage();
  const isProcessing = useSelector(getUserFavouritesProcessing);
  const [initialFavourites] = useState(favourites);
  const [visibleFavourites, setVisibleFavourites] = useState<typeof favourites>();

  const isLoading = ['', 'LOADING'].includes(favourites.apiStatus);
  // The favourites of an earlier visit may be outdated, so wait for new ones.
  const isOutdated = favourites === initialFavourites;
  const isWaiting = isProcessing || isLoading || isOutdated;
  // Keep the old page on the screen until the new one has loaded.
  if (!isWaiting && visibleFavourites !== favourites) setVisibleFavourites(favourites);
  // The status is only empty again after the shopper has signed out.
  const isSignedOut = !favourites.apiStatus;
  if (isSignedOut && visibleFavourites) setVisibleFavourites(undefined);
  const showsSpinner = useLongWait(isWaiting);

  return (
    <View style={styles.screen}>
      {visibleFavourites && (
        <View style={styles.screen} {...getHiddenProps(isWaiting)}>
          <FavouritesContent favourites={visibleFavourites} openPage={openPage} />
        </View>
      )}
      {showsSpinner && (
        <View testID="fav_modal_container" style={[styles.overlay, visibleFavourites && styles.dimmed]}>
          <View testID="fav_loader_container" style={styles.box}>
            <Spinner testID="fav_loader_indicator" />
          </View>
        </View>
      )}
    </View>
  );
}

function FavouritesContent({ favourites, openPage }: ReturnType<typeof useFavouritesPage>) {
  const { apiStatus, pagination } = favourites;
  const { currentPage = 0, totalPages = 0, totalResults = 0 } = pagination;
  if (apiStatus === 'ERROR') return <FavouritesError />;
  if (totalResults === 0 && currentPage >= totalPages) return <EmptyFavourites />;
  return <FavouritesListSection key={currentPage} favourites={favourites} handlePageChange={openPage} />;
}

const styles = createStyles(({ palette }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  overlay: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  dimmed: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  box: { padding: 24, borderRadius: 12, backgroundColor: palette.background.white },
}));
