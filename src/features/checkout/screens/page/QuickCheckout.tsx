/** The checkout page. It contains both steps between the basket and the order: shipping and payment. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { InstorePaymentNotice } from '@/features/instore/screens/payment/InstorePaymentNotice';
import { reloadInstoreBillingDetails } from '@/features/instore/state/paymentRequests';
import { PaymentStep } from '@/features/payment/screens/page/PaymentStep';
import { AlertManager } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import { usePageReportsAndMessages } from '@/services/reports/usePageReports';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { loadCheckoutPage } from '../../state/page';
import {
  CHECKOUT_STEP,
  getCheckoutStep,
  hasNoShippingStep,
  isPaymentStepShown,
  updateCheckoutStep,
} from '../../state/steps';
import { QuickCheckoutOrderSummary } from '../summary/QuickCheckoutOrderSummary';
import { BottomSection } from './BottomSection';
import { DrawerSection } from './DrawerSection';
import { ShippingTypeSelection } from './ShippingTypeSelection';

/** Loads the checkout when its page opens, and again when the shopper returns from the basket. */
function useLoadCheckout(isInStore: boolean) {
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  // In a store, the worker that opens this page has already loaded its data.
  const mustLoad = useRef(!isInStore);
  useEffect(() => {
    if (!isFocused) return;
    // In the basket, the shopper may have changed the cart. After a visit to another page, the checkout stays as it was.
    const wasInBasket = getCheckoutStep(getState()) === CHECKOUT_STEP.BASKET;
    if (mustLoad.current || wasInBasket) {
      dispatch(isInStore ? reloadInstoreBillingDetails() : loadCheckoutPage());
    }
    mustLoad.current = false;
    // When the shopper leaves the page, hide the message that delivery dates have changed.
    return AlertManager.dismissDeliveryInfoOnNavigation;
  }, [dispatch, getState, isFocused, isInStore]);
}

/**
 * Sets the current step back to the basket when an in-store checkout closes. An online checkout may still be open below
 * this page, and then loads its own cart again.
 */
function useResetStepOnCloseInStore(isInStore: boolean) {
  const dispatch = useDispatch();
  useEffect(() => {
    if (!isInStore) return undefined;
    return () => void dispatch(updateCheckoutStep(CHECKOUT_STEP.BASKET));
  }, [dispatch, isInStore]);
}

export default function QuickCheckout() {
  const isInPaymentStep = useSelector(isPaymentStepShown);
  const isInStore = useIsInStore();
  usePageReportsAndMessages('ShippingAndPayment');
  useLoadCheckout(isInStore);
  useResetStepOnCloseInStore(isInStore);
  // Without a shipping step, the page stays empty until the payment step is loaded.
  const isShippingSkipped = useSelector(hasNoShippingStep) || isInStore;
  // Hide the loading overlay when the page closes.
  useEffect(() => Loader.hide, []);
  return (
    <View testID="mobile_quick_checkout_container" style={styles.page}>
      <View testID="checkout_body_section_container" style={styles.page}>
        {isInStore && <InstorePaymentNotice />}
        {isInPaymentStep && (
          <PaymentStep
            renderSummary={(scrollToEnd) => <QuickCheckoutOrderSummary onDetailsExpand={scrollToEnd} />}
          />
        )}
        {!isInPaymentStep && !isShippingSkipped && <ShippingTypeSelection />}
      </View>
      {(isInPaymentStep || !isInStore) && <BottomSection />}
      <DrawerSection />
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));
