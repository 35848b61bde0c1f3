import type { Shopper } from '@/services/session/shopper';
import { requestWebShop } from './storeRequests';

export interface DetaggingStatusQuery {
  orderId: string;
  orderDate: string;
}

/** Fetches an order to find out whether the store's staff have removed the security tags from its products. */
export const fetchDetaggingStatusApi = ({ orderId, orderDate }: DetaggingStatusQuery, { token }: Shopper) =>
  requestWebShop<{ orders?: { hasDetagged?: boolean }[] }>({
    path: ['storeCheckout', 'detagging', 'order', 'fetchOrder'],
    query: { orderId, orderDate },
    headers: { access_token: token },
    expectedStatus: 200,
  });
