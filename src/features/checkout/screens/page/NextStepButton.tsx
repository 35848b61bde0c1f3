/** The button that leads to the next step: from shipping to payment, then from payment to the order. */
import { useSelector, useStore } from 'react-redux';
import { SelfCheckoutPaymentButton } from '@/features/instore/screens/payment/SelfCheckoutPaymentButton';
import { MobileQuickCheckoutButton } from '@/features/payment/screens/page/MobileQuickCheckoutButton';
import { AlertManager } from '@/services/alerts/alertManager';
import { getShippingInfoEventData } from '@/services/reports/checkoutEventData';
import { newCheckoutEventTracker } from '@/services/reports/shoppingEvents';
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
  showAddressInShippingTitle,
} from '../../state/shipping';
import { CHECKOUT_STEP, getUserCheckoutState } from '../../state/steps';

function isShippingStepComplete(state: RootState) {
  const method = getSelectedShippingMethod(state);
  if (method === CLICK_AND_COLLECT) {
    const { selectedStoreAddressId } = getClickAndCollectSelectedStoreData(state);
    return !!selectedStoreAddressId && getEnableCandCContinueButtonFlag(state);
  }
  if (method !== HOME_DELIVERY || getAvailableAddressState(state).length === 0) return false;
  if (!getSelectedAddressDetailsState(state).selectedShippingAddressId) return false;

  const slots = getDeliverySlotDetailsSelector(state);
  const needsDeliveryDay = slots.showDeliverySlotFeature;
  const hasDeliveryDay = !!slots.selectedDeliverySlot && !!slots.selectedDeliverySlotMessage;
  return !needsDeliveryDay || hasDeliveryDay;
}

function reportShippingStep(state: RootState) {
  const { entries: cartItems, totalPrice } = getCartData(state);
  const isHomeDelivery = getSelectedShippingMethod(state) === HOME_DELIVERY;
  const shippingMethod = isHomeDelivery ? 'HomeDelivery' : 'ClickCollect';
  void newCheckoutEventTracker(getShippingInfoEventData({ data: { cartItems, shippingMethod, totalPrice } }));
}

function ContinueToPaymentButton() {
  const { dispatch, getState } = useStore<RootState>();
  const isReady = useSelector(isShippingStepComplete);
  const proceed = () => {
    const state = getState();
    const { selectedShippingAddress: address } = getSelectedAddressDetailsState(state);
    dispatch(hideModal());
    AlertManager.dismissDeliveryInfoOnNavigation();
    dispatch(showAddressInShippingTitle(address ?? {}));
    dispatch(fetchBillingDetailsForShippingAddressAction());
    reportShippingStep(state);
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

export function NextStepButton({ isInStore }: { isInStore: boolean }) {
  const step = useSelector(getUserCheckoutState);
  if (isInStore) return <SelfCheckoutPaymentButton />;
  if (step === CHECKOUT_STEP.SHIPPING) return <ContinueToPaymentButton />;
  return step === CHECKOUT_STEP.PAYMENT && <MobileQuickCheckoutButton />;
}
