import { getCheckoutCart } from '@/features/checkout/state/cart';
import { getCustomerReservedSlotSelector } from '@/features/checkout/state/deliverySlots';
import { CLICK_AND_COLLECT } from '@/features/checkout/state/shipping';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import type { ConfirmedOrderRecord } from '../state/orderConfirmation';

/**
 * Creates the confirmation of an order that needed no bank payment, such as cash on delivery. Takes all data from the
 * checkout, so that the confirmation page needs no request.
 */
export function createOrderConfirmation(state: RootState, code: string) {
  const cart = getCheckoutCart(state);
  const { shippingDetails, paymentDetails } = state.checkout.quickCheckout;
  const { shippingMethod, homeDelivery, clickAndCollect } = shippingDetails;
  const isClickCollect = shippingMethod === CLICK_AND_COLLECT;
  const collectionStore = (isClickCollect && clickAndCollect.selectedStoreAddress) || undefined;
  return {
    isClickCollect,
    zelvoConfirmedDeliverySlot: getCustomerReservedSlotSelector(state),
    order: {
      code,
      clickCollect: isClickCollect,
      entries: cart.entries.map((entry) => ({ ...entry, deliveryPointOfService: collectionStore })),
      appliedVouchers: cart.appliedVouchers,
      totalPrice: { value: cart.totalPrice },
      totalTax: { value: cart.totalTax },
      deliveryCost: cart.deliveryMode.deliveryCost,
      totalItems: cart.totalItems,
      deliveryAddress: homeDelivery.addedOrSelectedAddressForUi,
      loyaltyInfo: paymentDetails.loyaltyInfo,
      loyaltyMemberData: { memberLinkingStatus: getUserInfo(state).loyaltyStatus ?? '' },
      totalLoyaltyPoints: cart.totalLoyaltyPoints,
    },
  } satisfies ConfirmedOrderRecord;
}
