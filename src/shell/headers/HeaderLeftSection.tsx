import { type RouteProp, useRoute } from '@react-navigation/native';
import { useSyncExternalStore } from 'react';
import { Pressable, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { getDepartmentTitle } from '@/config/shops';
import { getShopInShopLogo, isShopInShopFetching } from '@/features/home/state/shopInShopPage';
import { membershipProgrammeNames } from '@/features/loyalty/state/programmeNames';
import { getSearchedTerm } from '@/features/search/state/filter';
import { getListingCategoryResponse, getListingPageResponse } from '@/features/search/state/listing';
import { isMembershipPage } from '@/services/encoding';
import { goHome, leaveScreen } from '@/services/navigation/leaveScreen';
import type { RouteName, RouteParams, Routes, ScreenNavigation } from '@/services/navigation/routes';
import { reportAnalyticsEvent } from '@/services/reports';
import type { RootState } from '@/shell/store/reducers';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { getMediaUrl } from '@/ui/images/renditions';
import { getConceptSymbol } from '@/ui/images/shopImages';
import { createStyles } from '@/ui/theme';
import { useStoreWithOwnListing } from '@/ui/useStoreWithOwnListing';
import { IconButton } from '@/ui/views/IconButton';
import { Skeleton } from '@/ui/views/Skeleton';
import { HeaderTitle } from './HeaderTitle';
import { HomeLink } from './HomeLink';

interface Props {
  navigation: ScreenNavigation;
  /** Colour of the Back button. */
  color?: string;
  fromWebView?: boolean;
}

/** The search service uses this search term for all products. */
const ALL_PRODUCTS_TERM = '*';

/** Returns the title of a product list: its category or the search term. It is empty while the list loads. */
function getListingTitle(state: RootState, path: string) {
  const { fetching, fetched, data } = getListingPageResponse(state);
  if (fetching) return '';
  if (path.includes('/c/')) return getListingCategoryResponse(state).data.name ?? '';
  if (!fetched) return '';
  return data.searchMetaData?.queryParams?.q || getSearchedTerm(state) || ALL_PRODUCTS_TERM;
}

/** Returns the title of a screen, or undefined if it shows the shop's logo instead. */
function getScreenTitle(state: RootState, route: RouteName, { path = '', did: departmentId }: RouteParams) {
  if (route === 'Membership' || isMembershipPage(path))
    return membershipProgrammeNames[BUILD_CONCEPT].fullName;
  switch (route) {
    case 'Department':
      // A department's ID is a single word. If a link contains any other text instead, don't show it as the title.
      return departmentId && /^[a-z]+$/i.test(departmentId)
        ? getDepartmentTitle(BUILD_CONCEPT, departmentId)
        : '';
    case 'Menu':
      return 'Accounts';
    case 'Category':
      return 'Shop by Categories';
    case 'Listing':
      return getListingTitle(state, path);
    case 'Product':
      return 'Product Details';
    default:
      return undefined;
  }
}

function ShopInShopLogo({ sisid }: Pick<RouteParams, 'sisid'>) {
  const fetching = useSelector(isShopInShopFetching);
  const logo = getMediaUrl(useSelector((state: RootState) => getShopInShopLogo(state, sisid ?? '')));
  if (!logo) return fetching && <Skeleton width={60} height={30} />;
  return <AutoSizeImage testID="sis_header_logo" uri={logo} style={styles.shopLogo} resizeMode="contain" />;
}

/** Shows the small version of the shop's logo, because the department button needs the space. */
function ShopSymbol({ navigation }: Pick<Props, 'navigation'>) {
  const openHome = () => {
    void reportAnalyticsEvent({ eventCategory: 'Logo click' }, 'PDP_header');
    goHome(navigation);
  };
  return (
    <Pressable
      testID="left_header_logo"
      accessibilityRole="button"
      accessibilityLabel="left header logo"
      onPress={openHome}
      style={styles.symbol}
    >
      <RemoteImage
        testID="pdp_header_logo"
        source={getConceptSymbol()}
        style={styles.symbolImage}
        fit="contain"
      />
    </Pressable>
  );
}

function TitleOrLogo({ navigation }: Pick<Props, 'navigation'>) {
  const { name, params = {} } = useRoute<RouteProp<Routes>>();
  const { subscribe, getState } = useStoreWithOwnListing();
  const title = useSyncExternalStore(subscribe, () => getScreenTitle(getState(), name, params));
  if (name === 'ShopInShop') return <ShopInShopLogo sisid={params.sisid} />;
  if (name === 'Product' && BUILD_CONCEPT === 'nesterra') return <ShopSymbol navigation={navigation} />;
  if (name === 'Favourites') return <HomeLink navigation={navigation} title="Favourites" />;
  return title === undefined ? <HomeLink navigation={navigation} /> : <HeaderTitle>{title}</HeaderTitle>;
}

/** Left part of the header: the Back button, and the title of the screen or the shop's logo. */
export function HeaderLeftSection({ navigation, color, fromWebView = false }: Props) {
  const { params } = useRoute<RouteProp<Routes>>();
  const goBack = () => {
    if (fromWebView && params?.handleWebViewBack) params.handleWebViewBack();
    else leaveScreen(navigation);
  };
  return (
    <View testID="header_back_btn_click" style={styles.row}>
      <IconButton
        icon="back"
        label="header back btn icon"
        iconTestID="header_back_btn_icon"
        color={color}
        onPress={goBack}
      />
      <TitleOrLogo navigation={navigation} />
    </View>
  );
}

const styles = createStyles(() => ({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 4 },
  shopLogo: { height: 30, flexShrink: 1 },
  symbol: { width: 44, height: 44, justifyContent: 'center' },
  symbolImage: { width: 35, height: 35 },
}));
