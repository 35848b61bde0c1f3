import { useDispatch, useSelector, useStore } from 'react-redux';
import { getCheckoutCart } from '@/features/checkout/state/cart';
import { hideModal } from '@/features/checkout/state/page';
import { Loader } from '@/services/alerts/loader';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { logMoengageEvent } from '@/services/reports/marketing';
import { getMoengageBillingEventData } from '@/services/reports/orderEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import {
  getPaymentData,
  getPaymentDetails,
  getSelectedPaymentMethodSelector,
  getZeroCostDetails,
  isPayNowDisabled,
} from '../../state/selectors';
import { createOrderAction } from '../../state/transactionRequest';

/** Time that an open drawer needs to close. */
const DRAWER_CLOSE_MS = 100;

function reportPayNowTap(state: RootState) {
  const { paymentData, selectedPaymentMode } = getPaymentDetails(state);
  const eventLabel = paymentData.selectedPaymentCode || selectedPaymentMode;
  void reportCheckoutEvent(
    getPaymentEventData({ eventType: CheckoutEventType.PAYNOW_CLICK, data: { eventLabel } }),
  );
  const { addedOrSelectedAddressForUi: address } = state.checkout.quickCheckout.shippingDetails.homeDelivery;
  logMoengageEvent('EVENT_BILLING', getMoengageBillingEventData(eventLabel, getCheckoutCart(state), address));
}

/** Button that starts the payment. */
export function PayNowButton() {
  const dispatch = useDispatch();
  const { getState } = useStore<RootState>();
  const isDisabled = useSelector(isPayNowDisabled);
  const { linkAndPay, isLinked } = useSelector(getPaymentData);
  const isCashOnDelivery = useSelector(getSelectedPaymentMethodSelector) === 'COD_PAYMENT_MODE';
  const { enabled: isZeroCost } = useSelector(getZeroCostDetails);
  // If the shopper must first link their account at a pay-later company, they use the "LINK & PAY" button instead.
  const mustLinkAccount = !!linkAndPay && !isLinked && !isZeroCost;
  const pay = () => {
    // Ignores a second tap, and taps while points or a gift card are changing the total.
    if (Loader.getLoadingState()) return;
    // The overlay stays visible until the payment has ended.
    Loader.show();
    dispatch(hideModal());
    setTimeout(() => {
      reportPayNowTap(getState());
      dispatch(createOrderAction());
    }, DRAWER_CLOSE_MS);
  };
  return (
    <Button
      label={isCashOnDelivery || isZeroCost ? 'PLACE ORDER' : 'PAY NOW'}
      onPress={pay}
      disabled={isDisabled || mustLinkAccount}
      testID="quick_checkout_bottom_section_payment_button"
      labelTestID="quick_checkout_bottom_section_payment_button_text"
    />
  );
}

/** Names under which the web shop uses this code. */
export { PayNowButton as MobileQuickCheckoutButton, reportPayNowTap as trackClickEvent };
