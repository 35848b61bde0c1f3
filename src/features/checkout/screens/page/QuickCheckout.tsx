/** Where to, when and how: both steps between the basket and the order stand on this one screen. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { MobilePaymentContainer } from '@/features/payment/screens/page/MobilePaymentContainer';
import { AlertManager } from '@/services/alerts/alertManager';
import { Loader } from '@/services/alerts/loader';
import { usePageReports } from '@/services/reports/usePageReports';
import { createStyles } from '@/ui/theme';
import { getEnablePaymentSectionsStatus, onAfterQuickCheckoutPageLoadAction } from '../../state/page';
import { QuickCheckoutOrderSummary } from '../summary/QuickCheckoutOrderSummary';
import { BottomSection } from './BottomSection';
import { DrawerSection } from './DrawerSection';
import { ShippingTypeSelection } from './ShippingTypeSelection';

export default function QuickCheckout() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const isPaying = useSelector(getEnablePaymentSectionsStatus);
  usePageReports('ShippingAndPayment');
  useEffect(() => {
    dispatch(onAfterQuickCheckoutPageLoadAction());
    return () => Loader.hide();
  }, [dispatch]);
  // What was said about the new place stays behind, also when the shopper only looks something up.
  useEffect(() => (isFocused ? AlertManager.dismissDeliveryInfoOnNavigation : undefined), [isFocused]);
  return (
    <View testID="mobile_quick_checkout_container" style={styles.page}>
      <View testID="checkout_body_section_container" style={styles.page}>
        {isPaying ? (
          <MobilePaymentContainer
            summary={(showEnd) => <QuickCheckoutOrderSummary onDetailsExpand={showEnd} />}
          />
        ) : (
          <ShippingTypeSelection />
        )}
      </View>
      <BottomSection />
      <DrawerSection />
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  page: { flex: 1, backgroundColor: palette.background.white },
}));
