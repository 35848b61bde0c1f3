/** Reports an order to marketing and analytics. */
import { getUnbxdUniqueId } from '@/features/catalogue/state/searchRecords';
import { logBranchEvent } from '@/services/reports/branch';
import {
  CheckoutEventType,
  getPaymentEventData,
  getThankYouPageEventData,
} from '@/services/reports/checkoutEventData';
import { logFacebookEvent } from '@/services/reports/facebook';
import { logMoengageEvent } from '@/services/reports/marketing';
import {
  getMoengagePurchaseEventData,
  toBranchOrder,
  toFacebookOrder,
} from '@/services/reports/orderEventData';
import { triggerUnbxdEvent } from '@/services/reports/searchTracker';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import type { ConfirmedOrder } from '../state/orderConfirmation';

const getUnbxdOrderEventData = (order: ConfirmedOrder) => ({
  products: toBranchOrder(order).productsList.map(({ id, quantity, item_price, code }) => ({
    pid: getUnbxdUniqueId(id),
    qty: String(quantity),
    price: item_price,
    variantId: code,
  })),
});

interface Sale {
  paymentMethod?: string;
  customerPK?: string;
  /** Number of units in the cart before it was ordered. */
  quantityBought: number;
  /** Total of the cart before it was ordered. */
  totalPrice: number;
}

export function reportPurchase(
  order: ConfirmedOrder,
  { paymentMethod, customerPK, quantityBought, totalPrice }: Sale,
) {
  const data = { quantityBought, totalPrice };
  void reportCheckoutEvent(getPaymentEventData({ eventType: CheckoutEventType.PAYMENT_SUCCESS, data }));
  logMoengageEvent('EVENT_PURCHASE', getMoengagePurchaseEventData(order, paymentMethod));
  void reportCheckoutEvent(getThankYouPageEventData(order));
  void logFacebookEvent('Purchased', toFacebookOrder(order));
  void logBranchEvent('Purchased', toBranchOrder(order));
  void triggerUnbxdEvent({ action: 'order', data: getUnbxdOrderEventData(order), customerPK });
}
