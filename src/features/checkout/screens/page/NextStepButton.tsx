/** The button that leads to the next step: from shipping to payment, then from payment to the order. */
import { useSelector, useStore } from 'react-redux';
import { SelfCheckoutPaymentButton } from '@/features/instore/screens/payment/SelfCheckoutPaymentButton';
import { PayNowButton } from '@/features/payment/screens/page/PayNowButton';
import { AlertManager } from '@/services/alerts/alertManager';
import { getShippingInfoEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import { goToPaymentStep } from '../../state/billingRequest';
import { getCheckoutCart } from '../../state/cart';
import { getDeliverySlotsState } from '../../state/deliverySlots';
import { hideModal } from '../../state/page';
import {
  CLICK_AND_COLLECT,
  getClickAndCollectSelectedStoreData,
  getSelectedAddressDetailsState,
  getSelectedShippingMethod,
  getShippingAddresses,
  HOME_DELIVERY,
  isCollectionContactValid,
  showAddressInShippingTitle,
} from '../../state/shipping';
import { CHECKOUT_STEP, getCheckoutStep } from '../../state/steps';

function isShippingStepComplete(state: RootState) {
  const method = getSelectedShippingMethod(state);
  if (method === CLICK_AND_COLLECT) {
    const { selectedStoreAddressId } = getClickAndCollectSelectedStoreData(state);
    return !!selectedStoreAddressId && isCollectionContactValid(state);
  }
  if (method !== HOME_DELIVERY || getShippingAddresses(state).length === 0) return false;
  if (!getSelectedAddressDetailsState(state).selectedShippingAddressId) return false;

  const slots = getDeliverySlotsState(state);
  const needsDeliveryDay = slots.showDeliverySlotFeature;
  const hasDeliveryDay = !!slots.selectedDeliverySlot && !!slots.selectedDeliverySlotMessage;
  return !needsDeliveryDay || hasDeliveryDay;
}

function reportShippingStep(state: RootState) {
  const { entries: cartItems, totalPrice } = getCheckoutCart(state);
  const isHomeDelivery = getSelectedShippingMethod(state) === HOME_DELIVERY;
  const shippingMethod = isHomeDelivery ? 'HomeDelivery' : 'ClickCollect';
  void reportCheckoutEvent(getShippingInfoEventData({ data: { cartItems, shippingMethod, totalPrice } }));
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
    dispatch(goToPaymentStep());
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
  const step = useSelector(getCheckoutStep);
  if (isInStore) return <SelfCheckoutPaymentButton />;
  if (step === CHECKOUT_STEP.SHIPPING) return <ContinueToPaymentButton />;
  return step === CHECKOUT_STEP.PAYMENT && <PayNowButton />;
}
