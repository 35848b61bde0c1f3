/** Basket in a store with self-checkout. It contains the products that the shopper has scanned there. */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { BasketItems } from '@/features/basket/screens/items/BasketItemsSection';
import { OffersCard } from '@/features/basket/screens/vouchers/BasketPromoVoucherSection';
import { CHECKOUT_STEP, updateCheckoutStep } from '@/features/checkout/state/steps';
import { InstoreRewardPointsSection } from '@/features/loyalty/screens/BasketRewardPointsSection';
import { DisabledWhilePaying } from '@/features/payment/screens/page/DisabledWhilePaying';
import { goHome, leaveScreen } from '@/services/navigation/leaveScreen';
import type { ScreenNavigation } from '@/services/navigation/routes';
import { useRequest } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { TextButton } from '@/ui/views/TextButton';
import { setBasketNotification, showInstoreCartDrawer } from '../../state/basket';
import { potentialPromotions, startStoreCheck } from '../../state/requests';
import { hasLastScanFailed, INSTORE_SCAN_FAILED, isItemBeingAdded } from '../../state/scanIntoCart';
import {
  canScanAndPay,
  getAppliedCouponCode,
  getOrderDiscount,
  getPotentialPromotions,
  instoreCartEntries,
  instoreCartTotalCount,
  instoreCartTotalUnitCount,
  isCarryBagFree,
  isInstoreBasketShimmerShown,
  isSelfCheckoutEnabled,
  isStoreCheckRunning,
} from '../../state/selectors';
import { StoreDetails } from '../StoreDetails';
import { BasketNotices } from './BasketNotices';
import { CartShimmer } from './CartShimmer';
import { FreeBagStrip } from './FreeBagStrip';
import { InstoreBasketDrawer } from './InstoreBasketDrawer';
import { InstoreBasketLoader } from './InstoreBasketLoader';
import { InstoreBasketPriceSection } from './InstoreBasketPriceSection';
import { InstoreEmptyBasketSection } from './InstoreEmptyBasketSection';
import { InstoreItem } from './InstoreItem';
import { StoreCheckModals } from './StoreCheckModals';
import { SwitchBasketSection } from './SwitchBasketSection';

const isBasketLoading = (state: RootState) =>
  isInstoreBasketShimmerShown(state) || isStoreCheckRunning(state);

function InstorePromoOffersSection() {
  const dispatch = useDispatch();
  useRequest(potentialPromotions, {});
  const hasOffers = useSelector(getPotentialPromotions).length > 0;
  const couponCode = useSelector(getAppliedCouponCode);
  const discount = useSelector(getOrderDiscount);
  // A coupon without a discount isn't valid for this basket. The shopper can't pay until they have removed it.
  const invalidCoupon = discount > 0 ? '' : couponCode;
  if (!hasOffers && !invalidCoupon) return null;
  return (
    <OffersCard
      title="Offers & Coupons"
      text={discount > 0 ? `You saved ₹${discount}` : ''}
      isSavingsText
      warning={invalidCoupon && `Not valid for this basket. Please remove: ${invalidCoupon}`}
      link="Select"
      onPress={() => dispatch(showInstoreCartDrawer({ type: 'SHOW_INSTORE_OFFERS_DRAWER' }))}
    />
  );
}

function BasketContent() {
  const entries = useSelector(instoreCartEntries);
  const productCount = useSelector(instoreCartTotalUnitCount);
  return (
    <DisabledWhilePaying>
      {useSelector(isCarryBagFree) && <FreeBagStrip />}
      <BasketItems entries={entries} totalUnitCount={productCount} Item={InstoreItem} />
      <InstorePromoOffersSection />
      <InstoreRewardPointsSection />
    </DisabledWhilePaying>
  );
}

/**
 * Shows an error if the last scan fails after the shopper has gone from the scanner to the basket. Otherwise, they
 * might leave the store with a product that they haven't paid for.
 */
function useScanFailureNotification() {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const isAddingItem = useSelector(isItemBeingAdded);
  useEffect(() => {
    if (!isFocused || !isAddingItem) return undefined;
    const notifyIfScanFailed = () => {
      const hasFailed = hasLastScanFailed(getState());
      if (!hasFailed) return;
      dispatch(setBasketNotification({ notifyType: 'error', notifyMessage: INSTORE_SCAN_FAILED }));
    };
    // React calls this cleanup function when `isAddingItem` becomes false, so the result of the scan is known. It also
    // calls it if the shopper leaves the basket earlier.
    return notifyIfScanFailed;
  }, [isFocused, isAddingItem, dispatch, getState]);
}

/**
 * Finds the store and loads the basket at each visit, because the shopper may have gone to another store. Loads the
 * basket again after a scan, because it has changed. Returns whether the loading has started.
 */
function useBasketLoading() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const isAddingItem = useSelector(isItemBeingAdded);
  const [hasStartedLoading, setStartedLoading] = useState(false);
  // The basket is also loaded when adding begins. This isn't necessary, but does no harm.
  useEffect(() => {
    if (!isFocused) return;
    dispatch(startStoreCheck());
    setStartedLoading(true);
  }, [isFocused, isAddingItem, dispatch]);
  return hasStartedLoading;
}

export default function SelfCheckoutBasket() {
  const navigation = useNavigation<ScreenNavigation>();
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const canScan = useSelector(canScanAndPay);
  const isEmpty = useSelector(instoreCartTotalCount) === 0;
  const isLoading = useSelector(isBasketLoading);
  const hasStartedLoading = useBasketLoading();
  // Loading only starts after the first render. Until then, show the skeleton instead of an empty basket.
  const isWaitingForItems = isEmpty && (isLoading || !hasStartedLoading);
  const canSwitchBasket = useSelector(isSelfCheckoutEnabled);
  useScanFailureNotification();
  // If the shopper closes the basket while the payment page is still loading, stop loading it. Otherwise, an online
  // checkout that is open below this page would show the store's cart.
  useEffect(() => () => void dispatch(updateCheckoutStep(CHECKOUT_STEP.BASKET)), [dispatch]);
  const openScanner = () => navigation.push('Scan', { query: { iS: 'true' } });
  return (
    <View style={styles.page}>
      {canSwitchBasket && <SwitchBasketSection />}
      {isWaitingForItems ? (
        <CartShimmer />
      ) : (
        <>
          <StoreDetails>
            {canScan && !isEmpty && <TextButton label="Scan" onPress={openScanner} />}
          </StoreDetails>
          <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.column}>
            {isEmpty ? <InstoreEmptyBasketSection /> : <BasketContent />}
            {canScan && isEmpty && (
              <View style={styles.scan}>
                <Button label="Scan" onPress={openScanner} />
              </View>
            )}
          </ScrollView>
          <BasketNotices />
          {!isEmpty && <InstoreBasketPriceSection />}
        </>
      )}
      <InstoreBasketLoader />
      {isFocused && (
        <>
          <InstoreBasketDrawer />
          <StoreCheckModals onLeave={() => leaveScreen(navigation)} onGoHome={() => goHome(navigation)} />
        </>
      )}
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
  column: { paddingBottom: 24 },
  scan: { paddingHorizontal: 16 },
}));
