import { useDispatch, useSelector } from 'react-redux';
import { hideModal } from '@/features/checkout/state/page';
import {
  getSelectedPaymentMethodSelector,
  getZeroCostDetails,
  isPayNowDisabled,
} from '@/features/payment/state/selectors';
import { Loader } from '@/services/alerts/loader';
import { reportAnalyticsEvent } from '@/services/reports';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import { startInstorePayment } from '../../state/paymentRequests';

/** Button that orders and pays for the cart in a store. */
export function SelfCheckoutPaymentButton() {
  const dispatch = useDispatch();
  const eventLabel = useSelector(getSelectedPaymentMethodSelector);
  const { enabled: isNothingLeftToPay } = useSelector(getZeroCostDetails);
  const handlePlaceOrder = () => {
    // Ignore the tap while reward points or a gift card are being applied, because the total is changing.
    if (Loader.getLoadingState()) return;
    const eventName = 'selfCheckoutPayment';
    void reportAnalyticsEvent(
      { eventName, eventCategory: 'Self Checkout', eventAction: 'Payment Events', eventLabel },
      'selfCheckoutEvent',
    );
    // The button is also in the drawer with the price breakup. Close this drawer before the payment begins.
    dispatch(hideModal());
    dispatch(startInstorePayment());
  };
  const isStoreOrder = true;
  const isDisabled = useSelector((state: RootState) => isPayNowDisabled(state, isStoreOrder));
  return (
    <Button
      label={isNothingLeftToPay ? 'PLACE ORDER' : 'PAY NOW'}
      onPress={handlePlaceOrder}
      disabled={isDisabled}
    />
  );
}
