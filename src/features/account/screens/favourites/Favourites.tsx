/** The shopper's favourites, ten at a time: to look at, to remove, to put into the basket. */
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

/** Brings the page anew whenever the shopper looks at it: hearts may have changed on other screens. */
function useFavouritesPage() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const favourites = useSelector(getUserFavouritesData);
  const held = useRef<FavouritesRequest>({ currentPage: 0, pageSize: FAVOURITE_PAGE_SIZE });

  const open = (currentPage = held.current.currentPage) => {
    held.current = { ...held.current, currentPage };
    dispatch(getUserFavouriteItems(held.current));
  };
  const look = useEffectEvent(() => {
    dispatch(addToBasketInitState());
    open();
  });
  useEffect(() => {
    if (isFocused) look();
  }, [isFocused]);
  useRefreshAfterAbsence(() => {
    if (favourites.apiStatus === 'LOADING') return;
    dispatch({ ...getUserFavouriteItems(held.current), isBackgroundRefresh: true });
  });

  const keep = useEffectEvent(() => {
    // Otherwise it is the page of another such screen, which covers this one.
    if (isFocused) held.current = { ...held.current, ...favourites.pagination };
  });
  useEffect(() => keep(), [favourites]);

  return { favourites, open };
}

export default function Favourites() {
  const { favourites, open } = useFavouritesPage();
  const isProcessing = useSelector(getUserFavouritesProcessing);
  const [before] = useState(favourites);
  const [shown, setShown] = useState<typeof favourites>();
  const isWaiting = isProcessing || favourites === before || ['', 'LOADING'].includes(favourites.apiStatus);
  // The old page stays until the new one is there.
  if (!isWaiting && shown !== favourites) setShown(favourites);
  // Its shopper has signed out.
  if (!favourites.apiStatus && shown) setShown(undefined);
  const isLong = useLongWait(isWaiting);

  return (
    <View style={styles.screen}>
      {shown && (
        <View style={styles.screen} {...getHiddenProps(isWaiting)}>
          <FavouritesContent favourites={shown} open={open} />
        </View>
      )}
      {isLong && (
        <View testID="fav_modal_container" style={[styles.wait, shown && styles.veil]}>
          <View testID="fav_loader_container" style={styles.box}>
            <Spinner testID="fav_loader_indicator" />
          </View>
        </View>
      )}
    </View>
  );
}

function FavouritesContent({ favourites, open }: ReturnType<typeof useFavouritesPage>) {
  const { apiStatus, pagination } = favourites;
  const { currentPage = 0, totalPages = 0, totalResults = 0 } = pagination;
  if (apiStatus === 'ERROR') return <FavouritesError />;
  if (totalResults === 0 && currentPage >= totalPages) return <EmptyFavourites />;
  return <FavouritesListSection key={currentPage} favourites={favourites} handlePageChange={open} />;
}

const styles = createStyles(({ palette }) => ({
  screen: { flex: 1, backgroundColor: palette.background.white },
  wait: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  veil: { backgroundColor: 'rgba(0, 0, 0, 0.5)' },
  box: { padding: 24, borderRadius: 12, backgroundColor: palette.background.white },
}));
