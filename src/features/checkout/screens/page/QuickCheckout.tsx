/** The checkout page. It contains both steps between the basket and the order: shipping and payment. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { PaymentNotice } from '@/features/instore/screens/payment/PaymentNotice';
import { onAfterSelfCheckoutPageLoadAction } from '@/features/instore/state/paymentRequests';
import { MobilePaymentContainer } from '@/features/payment/screens/page/MobilePaymentContainer';
import { AlertManager } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import { usePageReports } from '@/services/reports/usePageReports';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { getEnablePaymentSectionsStatus, onAfterQuickCheckoutPageLoadAction } from '../../state/page';
import { CHECKOUT_STEP, getUserCheckoutState, updateUserCheckoutStateAction } from '../../state/steps';
import { QuickCheckoutOrderSummary } from '../summary/QuickCheckoutOrderSummary';
import { BottomSection } from './BottomSection';
import { DrawerSection } from './DrawerSection';
import { ShippingTypeSelection } from './ShippingTypeSelection';

export default function QuickCheckout() {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  const isPaying = useSelector(getEnablePaymentSectionsStatus);
  const isInStore = useIsInStore();
  // In a store, the worker that opens this page has already loaded its data.
  const isLoaded = useRef(isInStore);
  usePageReports('ShippingAndPayment');
  useEffect(() => {
    if (!isFocused) return;
    // A shopper who returns from another page finds the checkout as it was. After a visit to the basket, it is loaded
    // again, because the cart may have changed there.
    const wasInBasket = getUserCheckoutState(getState()) === CHECKOUT_STEP.BASKET;
    if (!isLoaded.current || wasInBasket) {
      dispatch(isInStore ? onAfterSelfCheckoutPageLoadAction() : onAfterQuickCheckoutPageLoadAction());
    }
    isLoaded.current = true;
    // When the shopper leaves the page, hides the message that delivery dates have changed.
    return AlertManager.dismissDeliveryInfoOnNavigation;
  }, [dispatch, getState, isFocused, isInStore]);
  useEffect(() => {
    if (!isInStore) return undefined;
    // When this page closes, sets the step back to the basket. An online checkout that is still open below it then
    // loads its own cart again.
    return () => void dispatch(updateUserCheckoutStateAction(CHECKOUT_STEP.BASKET));
  }, [dispatch, isInStore]);
  // Hides the loading overlay when the page closes.
  useEffect(() => Loader.hide, []);
  return (
    <View testID="mobile_quick_checkout_container" style={styles.page}>
      <View testID="checkout_body_section_container" style={styles.page}>
        {isInStore && <PaymentNotice />}
        {isPaying ? (
          <MobilePaymentContainer
            summary={(showEnd) => <QuickCheckoutOrderSummary onDetailsExpand={showEnd} />}
          />
        ) : (
          !isInStore && <ShippingTypeSelection />
        )}
      </View>
      {(isPaying || !isInStore) && <BottomSection />}
      <DrawerSection />
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));
