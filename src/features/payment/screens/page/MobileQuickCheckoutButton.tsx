import { useDispatch, useSelector, useStore } from 'react-redux';
import { getCartData } from '@/features/checkout/state/cart';
import { hideModal } from '@/features/checkout/state/page';
import { Loader } from '@/services/alerts/loader';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { logMoengageEvent } from '@/services/reports/marketing';
import { getMoengageBillingEventData } from '@/services/reports/orderEventData';
import { newCheckoutEventTracker } from '@/services/reports/shopping';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import {
  getEnablePayNowButtonStateSelector,
  getPaymentDataReduxState,
  getPaymentDetailsReduxState,
  getSelectedPaymentMethodSelector,
  getZeroCostEnabledStatusSelector,
} from '../../state/selectors';
import { createOrderAction } from '../../state/transactionRequest';

/** An open drawer leaves first. */
const LEAVING = 100;

function trackClickEvent(state: RootState) {
  const { paymentData, selectedPaymentMode } = getPaymentDetailsReduxState(state);
  const eventLabel = paymentData.selectedPaymentCode || selectedPaymentMode;
  void newCheckoutEventTracker(
    getPaymentEventData({ eventType: CheckoutEventType.PAYNOW_CLICK, data: { eventLabel } }),
  );
  const { addedOrSelectedAddressForUi: address } = state.checkout.quickCheckout.shippingDetails.homeDelivery;
  logMoengageEvent('EVENT_BILLING', getMoengageBillingEventData(eventLabel, getCartData(state), address));
}

export function MobileQuickCheckoutButton() {
  const dispatch = useDispatch();
  const { getState } = useStore<RootState>();
  const isDisabled = useSelector(getEnablePayNowButtonStateSelector);
  const { linkAndPay, isLinked } = useSelector(getPaymentDataReduxState);
  const isPaidAtDoor = useSelector(getSelectedPaymentMethodSelector) === 'COD_PAYMENT_MODE';
  const { enabled: isPaidAlready } = useSelector(getZeroCostEnabledStatusSelector);
  const pay = () => {
    // Points or a gift card are just being taken off the sum, or this is a second tap.
    if (Loader.getLoadingState()) return;
    // Covers the page until the order has its end.
    Loader.show();
    dispatch(hideModal());
    setTimeout(() => {
      trackClickEvent(getState());
      dispatch(createOrderAction());
    }, LEAVING);
  };
  return (
    <Button
      label={isPaidAtDoor || isPaidAlready ? 'PLACE ORDER' : 'PAY NOW'}
      onPress={pay}
      // An account that is still to be linked has a button of its own.
      disabled={isDisabled || (linkAndPay && !isLinked && !isPaidAlready)}
      testID="quick_checkout_bottom_section_payment_button"
      labelTestID="quick_checkout_bottom_section_payment_button_text"
    />
  );
}
