import { type RouteProp, useRoute } from '@react-navigation/native';
import { Fragment, type ReactNode } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { basketShowShimmer } from '@/features/basket/state/page';
import { showDepartmentSheet } from '@/features/home/state/departments';
import { navigate } from '@/services/navigation/navigation';
import type { RouteName, Routes, ScreenNavigation } from '@/services/navigation/routes';
import { reportAnalyticsEvent, reportSearchStep } from '@/services/reports';
import { toggleSignUp } from '@/services/session/signInOverlay';
import { useIsSignedIn } from '@/services/session/useIsSignedIn';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { CountBadge, formatBasketLabel } from '@/ui/views/CountBadge';
import { IconButton } from '@/ui/views/IconButton';
import { useBasketCount } from '../useBasketCount';
import { useMarkOpenedMessagesAsRead } from './useMarkOpenedMessagesAsRead';

type HeaderButton = 'settings' | 'search' | 'favourites' | 'department' | 'basket';

function getVisibleButtons(route: RouteName, path: string): readonly HeaderButton[] {
  if (route === 'NotificationCentre') return ['settings'];
  if (route === 'Menu') return ['search'];
  if (route === 'Product' && BUILD_CONCEPT === 'nesterra') return ['search', 'department', 'basket'];
  const isFavouritesPage = route === 'Favourites' || path.includes('/my-account/wishlist');
  return isFavouritesPage ? ['search', 'basket'] : ['search', 'favourites', 'basket'];
}

interface Props {
  navigation: ScreenNavigation;
  color?: string;
}

export function HeaderRightIcons({ navigation, color }: Props) {
  const { name, params } = useRoute<RouteProp<Routes>>();
  const dispatch = useDispatch();
  const signedIn = useIsSignedIn();
  useMarkOpenedMessagesAsRead();
  const totalUnitCount = useBasketCount({ reload: 'never' });
  // Analytics gets the number from the basket page's own data.
  const productQuantity = useSelector((state: RootState) => state.basket.cartData.totalUnitCount);

  const openSearch = () => {
    void reportSearchStep({ eventLabel: name }, 'searchIconClick');
    navigation.navigate('Search');
  };
  const openFavourites = () => {
    if (signedIn) navigate('/my-account/wishlist');
    else dispatch(toggleSignUp({ href: '/my-account/wishlist' }));
  };
  const openDepartments = () => {
    void reportAnalyticsEvent({ eventCategory: 'Category icon click' }, 'PDP_header');
    dispatch(showDepartmentSheet());
  };
  const openBasket = () => {
    const signinStatus = signedIn ? 'Logged in' : 'Guest';
    void reportAnalyticsEvent(
      { eventCategory: 'View basket clicked', productQuantity, signinStatus },
      'basketClicked',
    );
    dispatch(basketShowShimmer());
    navigate('/in/en/cart');
  };

  const buttons: Readonly<Record<HeaderButton, ReactNode>> = {
    settings: (
      <IconButton
        icon="settings"
        label="Notification settings"
        testID="right_header_notification_permission_button"
        iconTestID="right_header_notification_permission_icon"
        color={color}
        onPress={() => navigate('/notificationPermission')}
      />
    ),
    search: (
      <IconButton
        icon="search"
        label="Search"
        testID="right_header_search_icon_button"
        iconTestID="right_header_search_icon_image"
        color={color}
        onPress={openSearch}
      />
    ),
    favourites: (
      <IconButton
        icon="heart"
        label="Favourites"
        testID="right_header_favourite_cta"
        iconTestID="right_header_favourite_icon"
        color={color}
        onPress={openFavourites}
      />
    ),
    department: (
      <IconButton
        icon="department"
        label="right header department cta"
        testID="right_header_department_cta"
        iconTestID="right_header_department_icon"
        onPress={openDepartments}
      />
    ),
    basket: (
      <IconButton
        icon="basket"
        label={formatBasketLabel(totalUnitCount)}
        testID="right_header_cart_icon_container"
        iconTestID="right_header_cart_icon"
        color={color}
        onPress={openBasket}
      >
        <CountBadge count={totalUnitCount} />
      </IconButton>
    ),
  };

  return (
    <View testID="right_side_header_container" style={styles.row}>
      {getVisibleButtons(name, params?.path ?? '').map((button) => (
        <Fragment key={button}>{buttons[button]}</Fragment>
      ))}
    </View>
  );
}

const styles = createStyles(() => ({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
}));
