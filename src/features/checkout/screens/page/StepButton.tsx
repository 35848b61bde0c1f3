/** The way on: to the payment as long as the shopper chooses where the order goes, then to the order. */
import { useSelector, useStore } from 'react-redux';
import { SelfCheckoutPaymentButton } from '@/features/instore/screens/payment/SelfCheckoutPaymentButton';
import { MobileQuickCheckoutButton } from '@/features/payment/screens/page/MobileQuickCheckoutButton';
import { AlertManager } from '@/services/alerts/alertManager';
import { getShippingInfoEventData } from '@/services/reports/checkoutEventData';
import { newCheckoutEventTracker } from '@/services/reports/shopping';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import { fetchBillingDetailsForShippingAddressAction } from '../../state/billingRequest';
import { getCartData } from '../../state/cart';
import { getDeliverySlotDetailsSelector } from '../../state/deliverySlots';
import { hideModal } from '../../state/page';
import {
  CLICK_AND_COLLECT,
  getAvailableAddressState,
  getClickAndCollectSelectedStoreData,
  getEnableCandCContinueButtonFlag,
  getSelectedAddressDetailsState,
  getSelectedShippingMethod,
  HOME_DELIVERY,
  setSelectedOrAddedAddressDetailsForUiTitle,
} from '../../state/shipping';
import { getUserCheckoutState } from '../../state/steps';

function isShippingStepComplete(state: RootState) {
  const method = getSelectedShippingMethod(state);
  if (method === CLICK_AND_COLLECT) {
    const { selectedStoreAddressId } = getClickAndCollectSelectedStoreData(state);
    return !!selectedStoreAddressId && getEnableCandCContinueButtonFlag(state);
  }
  const slots = getDeliverySlotDetailsSelector(state);
  return (
    method === HOME_DELIVERY &&
    getAvailableAddressState(state).length > 0 &&
    !!getSelectedAddressDetailsState(state).selectedShippingAddressId &&
    (!slots.showDeliverySlotFeature || (!!slots.selectedDeliverySlot && !!slots.selectedDeliverySlotMessage))
  );
}

function ContinueToPaymentButton() {
  const { dispatch, getState } = useStore<RootState>();
  const isReady = useSelector(isShippingStepComplete);
  const proceed = () => {
    const state = getState();
    const { selectedShippingAddress: address } = getSelectedAddressDetailsState(state);
    const { entries, totalPrice } = getCartData(state);
    dispatch(hideModal());
    AlertManager.dismissDeliveryInfoOnNavigation();
    dispatch(
      setSelectedOrAddedAddressDetailsForUiTitle({
        addressAddedOrSelectedForUiFlag: true,
        addedOrSelectedAddressForUi: address ?? {},
      }),
    );
    dispatch(fetchBillingDetailsForShippingAddressAction());
    const isDelivered = getSelectedShippingMethod(state) === HOME_DELIVERY;
    const shippingMethod = isDelivered ? 'HomeDelivery' : 'ClickCollect';
    void newCheckoutEventTracker(
      getShippingInfoEventData({ data: { cartItems: entries, shippingMethod, totalPrice } }),
    );
  };
  return (
    <Button
      label="CONTINUE"
      onPress={proceed}
      disabled={!isReady}
      testID="shipping_continue_button"
      labelTestID="shipping_continue_button_text"
    />
  );
}

export function StepButton({ isSelfCheckout }: { isSelfCheckout: boolean }) {
  const step = useSelector(getUserCheckoutState);
  if (isSelfCheckout) return <SelfCheckoutPaymentButton />;
  if (step === 2) return <ContinueToPaymentButton />;
  return step === 3 && <MobileQuickCheckoutButton />;
}
