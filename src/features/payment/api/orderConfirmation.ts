import { commerceRequest, getAppId } from '@/services/http';
import type { Shopper } from '@/services/session/shopper';
import type { ConfirmedOrderRecord } from '../state/orderConfirmation';

/**
 * Tells the services that the bank has been paid. They answer with the order, as often as they are asked. It may have
 * another code than the number that was asked about, which the answer therefore names.
 */
export const thankYouPageApi = async ({ orderId }: { orderId: string }, { token }: Shopper) => ({
  ...(await commerceRequest<ConfirmedOrderRecord>({
    apiName: 'Thank You Page',
    method: 'POST',
    path: 'payments/processConfirmedPayment?fields=FULL',
    form: { transactionId: orderId, appId: getAppId() },
    token,
  })),
  orderId,
});
