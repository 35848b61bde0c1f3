import type { Shopper } from '@/services/session/shopper';
import { siteRequest } from './request';

export interface DetaggingStatusQuery {
  orderId: string;
  orderDate: string;
}

export const fetchDetaggingStatusApi = ({ orderId, orderDate }: DetaggingStatusQuery, { token }: Shopper) =>
  siteRequest<{ orders?: { hasDetagged?: boolean }[] }>({
    path: ['storeCheckout', 'detagging', 'order', 'fetchOrder'],
    query: { orderId, orderDate },
    headers: { access_token: token },
    onlyStatus: 200,
  });
