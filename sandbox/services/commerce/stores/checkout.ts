/** Paying in a store: what an order comes to there, and how it is placed or paid. */
import { type Context, Hono } from 'hono';
import type { Checked, StoreBill, StoreOrder } from '@/features/instore/api/payment';
import { sumsOf, unitsIn } from '../../../business/basket';
import { findOrder, orderCodeOf, placeOrder } from '../../../business/orders';
import { NET_BANKS, WALLETS } from '../../../business/payment';
import { askBank, findTransaction } from '../../../business/transactions';
import type { Cart } from '../../../world';
import { BANK_PAGE } from '../../bank';
import { toPayer } from '../carts/billing';
import { redeemGiftCard, redeemPoints, removeGiftCard } from '../carts/partPayments';
import { getPaymentModes } from '../carts/paymentModes';
import { type CommerceEnv, sendCartNotFound, sendError } from '../http';
import { getSavedCards } from '../payments/cardOffers';
import { type StoreCartHandler, withOwnCart } from './storeCart';
import { toStoreCartRecord } from './storeCartRecord';

function validateCart(cart: Cart, more: readonly string[] = []): Checked {
  const { cartEntryErrors, globalErrors } = toStoreCartRecord(cart).cartValidationResponse ?? {};
  const ofEntries = (cartEntryErrors ?? []).map(({ key, value }) => [key, value]);
  const ofCart = [...(globalErrors ?? []), ...more.map((statusCode) => ({ statusCode }))];
  return {
    result: {
      cart: { totalUnitCount: unitsIn(cart.entries) },
      ...((ofEntries.length > 0 || ofCart.length > 0) && {
        cartValidationResponse: {
          ...(ofEntries.length > 0 && { cartEntryErrors: Object.fromEntries(ofEntries) }),
          ...(ofCart.length > 0 && { globalErrors: ofCart }),
        },
      }),
    },
  };
}

const sendBillingDetails: StoreCartHandler = (cart, c) => {
  const { shopper } = c.var;
  const record = toStoreCartRecord(cart);
  return c.json<StoreBill>({
    ...validateCart(cart),
    cart: record,
    loyaltyInfo: record.loyaltyInfo,
    availablePaymentModes: getPaymentModes(cart),
    supportedNetBanks: NET_BANKS,
    supportedWallets: Object.fromEntries(WALLETS.map(({ key, value }) => [key, value])),
    ...(shopper && {
      ...getSavedCards(cart, shopper),
      paymentInfo: { paymentGatewayRequestData: toPayer(shopper) },
    }),
  });
};

type Authorization = NonNullable<NonNullable<StoreOrder['cartValidationResponse']>['authorizationResult']>;
interface OrderRequest {
  cartId: string;
  paymentMode?: string;
  /** "true": an app on the shopper's phone pays. */
  intent?: string;
  cardPaymentInfo?: { paymentMode?: string };
}

/** Nobody shows the bank's page yet, so it says no more than where it is. */
function requestPayment(cart: Cart, { intent, ...request }: OrderRequest): Authorization {
  const mode = request.paymentMode ?? request.cardPaymentInfo?.paymentMode ?? 'CREDIT_CARD';
  const amount = askBank(cart, mode).amount.toFixed(2);
  const txnid = orderCodeOf(cart);
  return intent === 'true'
    ? { intentURIData: `${new URLSearchParams({ pa: 'store@kvsand', tr: txnid, am: amount, cu: 'INR' })}` }
    : { encodedHtml: JSON.stringify({ auth_txn_url: BANK_PAGE, txnid, amount }) };
}

/** What is paid for already is ordered at once. Anything else waits for the bank. */
const submitOrder: StoreCartHandler = async (cart, c) => {
  const { shopper } = c.var;
  const request = await c.req.json<OrderRequest>();
  if (!shopper || request.cartId !== cart.code) return sendCartNotFound(c);
  const isPaid = cart.entries.length > 0 && !sumsOf(cart.entries, shopper, cart).total;
  const hasWay = isPaid || request.paymentMode || request.cardPaymentInfo;
  const checked = validateCart(cart, hasWay ? [] : ['cart.paymentmode.missing']);
  if (checked.result?.cartValidationResponse) return c.json<StoreOrder>(checked);
  const orderCode = orderCodeOf(cart);
  const authorization = isPaid ? { paymentStatus: 'SUCCESS' } : requestPayment(cart, request);
  if (isPaid) placeOrder(cart, shopper);
  return c.json<StoreOrder>({
    ...checked,
    order: { code: orderCode },
    cartValidationResponse: { authorizationResult: { orderCode, ...authorization } },
  });
};

export const checkout = new Hono<CommerceEnv>()
  .get('/billingDetails', withOwnCart(sendBillingDetails))
  .post('/redeemPoints', withOwnCart(redeemPoints))
  .post('/gift-card/apply', withOwnCart(redeemGiftCard))
  .post('/gift-card/remove', withOwnCart(removeGiftCard))
  .post('/placeOrder', withOwnCart(submitOrder))
  .post('/createPendingPaymentTransaction', withOwnCart(submitOrder));

export function sendPaymentStatus(c: Context) {
  const found = findTransaction(c.req.param('code') ?? '');
  if (!found) return sendError(c, 404, 'UnknownIdentifierError', 'No such order');
  return c.json({ status: found.isPaid ? 'Success' : 'Pending' });
}

/** The staff at the door are quick. */
export const sendDetaggingStatus = (c: Context<CommerceEnv>) => {
  const order = findOrder(c.req.query('orderId') ?? '', c.var.shopper);
  return c.json({ orders: order ? [{ hasDetagged: true }] : [] });
};
