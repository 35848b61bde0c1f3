/** Sends the order that the confirmation page shows. */
import { Hono } from 'hono';
import type { ConfirmedOrderRecord } from '@/features/payment/state/orderConfirmation';
import { findOrder } from '../../../business/orders';
import { type CommerceEnv, sendError } from '../http';
import { toOrderRecord } from './orderRecord';

export const payments = new Hono<CommerceEnv>().post('/processConfirmedPayment', async (c) => {
  const { shopper } = c.var;
  const order = findOrder(new URLSearchParams(await c.req.text()).get('transactionId') ?? '', shopper);
  return shopper && order
    ? c.json<ConfirmedOrderRecord>(toOrderRecord(order, shopper))
    : sendError(c, 400, 'PaymentError', 'This order has not been paid');
});
