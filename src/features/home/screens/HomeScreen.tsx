/** Home page of the shop. It shows the stored content until the new content has been loaded. */
import { useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { LoginOrWelcomePrompt } from '@/features/auth/screens/LoginOrWelcomePrompt';
import { resetCartCoupons } from '@/features/content/state/cartCoupons';
import type { CmsSlot } from '@/features/content/state/cmsPage';
import {
  resetBasketSummary,
  resetLiveOrderStatus,
  resetSegmentationBanner,
} from '@/features/content/state/homeWidgets';
import { DeliveryLocation } from '@/features/location/screens/DeliveryLocation';
import { getShopperSummary } from '@/features/loyalty/state/shopperSummary';
import { onBack } from '@/platform/back';
import { handleBackButton } from '@/services/navigation/navigation';
import { toList } from '@/services/records';
import { usePageReportsAndMessages } from '@/services/reports/usePageReports';
import { useRequest } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { brandTint, cornerRadius } from '@/ui/theme/brand';
import { useAppInForeground } from '@/ui/useAppInForeground';
import { LoadingOrError } from '@/ui/views/LoadingOrError';
import { getHomePageState, homePage, shouldReloadHomePage } from '../state/homePage';
import { canShowBasketReminder } from '../state/homePopups';
import { BasketReminder } from './BasketReminder';
import { CmsPageSkeleton } from './CmsPageSkeleton';
import { DepartmentSheetForPage } from './DepartmentSheetForPage';
import { HomeSlot } from './HomeSlot';
import { SearchRow } from './SearchRow';
import { StoreFinderLink } from './StoreFinderLink';
import { useLoadRecommendations } from './useLoadRecommendations';

/**
 * Loads the home page, and loads it again after a sign-in, a sign-out or a change of the delivery location. If loading
 * has failed, retries when the shopper returns to the app.
 */
function useHomePageContent() {
  const { getState } = useStore<RootState>();
  const page = useRequest(homePage, {});
  const isAppActive = useAppInForeground();
  const shouldReload = useSelector(shouldReloadHomePage);
  const reloadIfNeeded = useEffectEvent(() => {
    // Read the latest state, because `useRequest` may have just sent a request.
    const { error, shouldReloadPage } = getHomePageState(getState());
    if (error || shouldReloadPage) page.retry();
  });
  useEffect(() => {
    if (isAppActive) reloadIfNeeded();
  }, [isAppActive, shouldReload]);
  return page;
}

/**
 * Removes the data of the home page's widgets when the shopper leaves the page, because the shopper's order or basket
 * may have changed when they return.
 */
function useResetWidgetsOnLeave() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused) return;
    return () => {
      dispatch(resetLiveOrderStatus());
      dispatch(resetBasketSummary());
      dispatch(resetCartCoupons());
      dispatch(resetSegmentationBanner());
    };
  }, [isFocused, dispatch]);
}

/**
 * Returns the React key of a slot. This is the slot's ID, so that the slot keeps its state when its position changes.
 * If an ID occurs twice, the second slot gets its index instead.
 */
const getSlotKey = ({ slotId }: CmsSlot, index: number, slots: readonly CmsSlot[]) =>
  slots.findIndex((slot) => slot.slotId === slotId) === index ? slotId : index;

const SlotList = ({ slots }: { slots: readonly CmsSlot[] }) => (
  <ScrollView
    testID="uber_homepage_components_list"
    // When slots above the visible ones are rendered later, the visible slots must not move.
    maintainVisibleContentPosition={{ minIndexForVisible: 0 }}
  >
    <DeliveryLocation page="UberHome" />
    <SearchRow eventLabel="Homepage" canScan />
    {slots.map((slot, index) => (
      <HomeSlot key={getSlotKey(slot, index, slots)} slot={slot} slotPosition={index + 1} />
    ))}
    <StoreFinderLink />
  </ScrollView>
);

/** Skeleton of the home page. Its first two boxes stand for the delivery location and the search field. */
const HomePageSkeleton = () => (
  <>
    <View style={styles.location} />
    <View style={styles.search} />
    <CmsPageSkeleton />
  </>
);

export default function HomeScreen() {
  const route = useRoute();
  const isFocused = useIsFocused();
  const { isLoyal = false } = useSelector(getShopperSummary);
  const page = useHomePageContent();
  const slots = toList(page.data.slots);
  const hasFinishedLoading = slots.length > 0 || !page.fetching;
  const isReminderAllowed = useSelector(canShowBasketReminder) && isFocused && hasFinishedLoading;
  // On the home page, Back closes the app. This listener must be added after the navigator's, which would otherwise
  // open the page below.
  useEffect(() => onBack(handleBackButton), []);
  usePageReportsAndMessages();
  useResetWidgetsOnLeave();
  useLoadRecommendations(slots, { pageType: 'UBER_HOME', type: 'HOME' });

  return (
    <View style={styles.page} testID="uber_home_page_root_container">
      <View style={styles.content}>
        {slots.length > 0 ? (
          <SlotList slots={slots} />
        ) : (
          <LoadingOrError requestState={page}>
            <HomePageSkeleton />
          </LoadingOrError>
        )}
      </View>
      <LoginOrWelcomePrompt route={route} isSubscribedMember={isLoyal} />
      {isFocused && <DepartmentSheetForPage page="UberHome" />}
      {isReminderAllowed && <BasketReminder />}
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
    borderRadius: Math.min(cornerRadius, 22),
    backgroundColor: palette.common.gray95,
  },
}));
