/** The shop window. The last page known stands until a newer one has come. */
import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { KVNLoginPrompt } from '@/features/auth/screens/KVNLoginPrompt';
import { resetCartCouponData } from '@/features/content/state/cartCoupons';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import {
  resetLiveOrderStatus,
  resetOneClickCheckoutData,
  resetSegmentationBannerData,
} from '@/features/content/state/homeWidgets';
import { DeliveryLocation } from '@/features/location/screens/DeliveryLocation';
import { getLandingPageData } from '@/features/loyalty/state/landingPage';
import { onBack } from '@/platform/back';
import { handleCanGoBack } from '@/services/navigation/navigation';
import { toList } from '@/services/records';
import { usePageReports } from '@/services/reports/usePageReports';
import { useRequest } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { brandTint, corner } from '@/ui/theme/brand';
import { useAppActive } from '@/ui/useAppActive';
import { LoadingOrError } from '@/ui/views/LoadingOrError';
import { homePage, shouldReloadHomePage, uberHomePageResponse } from '../state/homePage';
import { canShowBasketReminder } from '../state/homePopups';
import { CartAbandanPopupDialog } from './CartAbandanPopupDialog';
import { DepartmentCommonDrawer } from './DepartmentCommonDrawer';
import { HomeSlot } from './HomeSlot';
import { KVNStoreLocator } from './KVNStoreLocator';
import { Loader } from './Loader';
import { SearchRow } from './SearchRow';
import { useRecommendations } from './useRecommendations';

/** Comes anew for another shopper or place, and after a failure when the shopper returns to the app. */
function useHomePageContent() {
  const { getState } = useStore<RootState>();
  const page = useRequest(homePage, {});
  const isAppActive = useAppActive();
  const shouldReload = useSelector(shouldReloadHomePage);
  const look = useEffectEvent(() => {
    // As it is by now: the request of a new screen answers the wish for another page, too.
    const { error, shouldReloadPage } = uberHomePageResponse(getState());
    if (error || shouldReloadPage) page.retry();
  });
  useEffect(() => {
    if (isAppActive) look();
  }, [isAppActive, shouldReload]);
  return page;
}

/** What the widgets tell of the basket, the order and the offers may be another at the next visit. */
function useResetWidgetsOnLeave() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    return () => {
      dispatch(resetLiveOrderStatus());
      dispatch(resetOneClickCheckoutData());
      dispatch(resetCartCouponData());
      dispatch(resetSegmentationBannerData());
    };
  }, [isFocused, dispatch]);
}

/** A slot keeps its place when others come before it. Of two with one id, only the first goes by it. */
const getSlotKey = ({ slotId }: CmsSlot, index: number, slots: readonly CmsSlot[]) =>
  slots.findIndex((slot) => slot.slotId === slotId) === index ? slotId : index;

const SlotList = ({ slots }: { slots: readonly CmsSlot[] }) => (
  <ScrollView
    testID="uber_homepage_components_list"
    // A slot that is drawn late, above what the shopper sees, must not push it away.
    maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
  >
    <DeliveryLocation page="UberHome" />
    <SearchRow eventLabel="Homepage" canScan />
    {slots.map((slot, index) => (
      <HomeSlot key={getSlotKey(slot, index, slots)} slot={slot} slotPosition={index + 1} />
    ))}
    <KVNStoreLocator />
  </ScrollView>
);

/** What stands above the page in any shop keeps its place. */
const HomeLoader = () => (
  <>
    <View style={styles.location} />
    <View style={styles.search} />
    <Loader />
  </>
);

export default function UberHomePage() {
  const route = useRoute();
  const isFocused = useIsFocused();
  const { isLoyal = false } = useSelector(getLandingPageData);
  const page = useHomePageContent();
  const slots = toList(page.data.slots);
  const isThere = slots.length > 0 || !page.fetching;
  const mayRemind = useSelector(canShowBasketReminder) && isFocused && isThere;
  // The navigator's own listener is younger than the app's, and would lead to the screen below.
  useEffect(() => onBack(handleCanGoBack), []);
  usePageReports();
  useResetWidgetsOnLeave();
  useRecommendations(slots, { pageType: 'UBER_HOME', type: 'HOME' });

  return (
    <View style={styles.page} testID="uber_home_page_root_container">
      <View style={styles.content}>
        {slots.length > 0 ? (
          <SlotList slots={slots} />
        ) : (
          <LoadingOrError page={page}>
            <HomeLoader />
          </LoadingOrError>
        )}
      </View>
      <KVNLoginPrompt route={route} isSubscribedMember={isLoyal} />
      {isFocused && <DepartmentCommonDrawer page="UberHome" />}
      {mayRemind && <CartAbandanPopupDialog />}
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
  content: { flex: 1 },
  location: { height: 48, backgroundColor: brandTint },
  search: {
    height: 44,
    marginVertical: 8,
    marginHorizontal: 16,
    borderRadius: Math.min(corner, 22),
    backgroundColor: palette.common.gray95,
  },
}));
