import { useDispatch, useSelector } from 'react-redux';
import { hideModal } from '@/features/checkout/state/page';
import {
  getEnablePayNowButtonStateSelector,
  getSelectedPaymentMethodSelector,
  getZeroCostEnabledStatusSelector,
} from '@/features/payment/state/selectors';
import { Loader } from '@/services/alerts/loader';
import { newGaEventTracker } from '@/services/reports';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import { createInstoreOrderAction } from '../../state/paymentRequests';

/** Pays for what the shopper carries out of the store. */
export function SelfCheckoutPaymentButton() {
  const dispatch = useDispatch();
  const eventLabel = useSelector(getSelectedPaymentMethodSelector);
  const { enabled: isPaidAlready } = useSelector(getZeroCostEnabledStatusSelector);
  const handlePlaceOrder = () => {
    // Points or a gift card are just being taken off the sum.
    if (Loader.getLoadingState()) return;
    const eventName = 'selfCheckoutPayment';
    void newGaEventTracker(
      { eventName, eventCategory: 'Self Checkout', eventAction: 'Payment Events', eventLabel },
      'selfCheckoutEvent',
    );
    dispatch(hideModal());
    dispatch(createInstoreOrderAction());
  };
  return (
    <Button
      label={isPaidAlready ? 'PLACE ORDER' : 'PAY NOW'}
      onPress={handlePlaceOrder}
      disabled={useSelector((state: RootState) => getEnablePayNowButtonStateSelector(state, true))}
    />
  );
}
