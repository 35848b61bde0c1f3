/** Requests for paying in a store. They send the bill, place the order, and report the status of its payment. */
import { type Context, Hono } from 'hono';
import type {
  CartCheckResponse,
  StoreBillingDetails,
  StoreOrderResponse,
} from '@/features/instore/api/payment';
import { calculateTotals, countPieces } from '../../../business/basket';
import { findOrder, getOrderCode, placeOrder } from '../../../business/orders';
import { NET_BANKS, WALLETS } from '../../../business/payment';
import { findTransaction, startTransaction } from '../../../business/transactions';
import type { Cart } from '../../../world';
import { BANK_PAGE } from '../../bank';
import { toPayerRecord } from '../carts/billing';
import { redeemGiftCard, redeemPoints, removeGiftCard } from '../carts/partPayments';
import { getPaymentModes } from '../carts/paymentModes';
import { type CommerceEnv, sendCartNotFound, sendError } from '../http';
import { getSavedCards } from '../payments/cardOffers';
import { type StoreCartHandler, withOwnCart } from './storeCart';
import { toStoreCartRecord } from './storeCartRecord';

/**
 * Returns the cart's item count, and the errors that prevent the order. Without errors, the `cartValidationResponse` is
 * missing.
 */
function validateCart(cart: Cart, otherErrorCodes: readonly string[] = []): CartCheckResponse {
  const validation = toStoreCartRecord(cart).cartValidationResponse;
  const entryErrors = (validation?.cartEntryErrors ?? []).map(({ key, value }) => [key, value]);
  const globalErrors = [
    ...(validation?.globalErrors ?? []),
    ...otherErrorCodes.map((statusCode) => ({ statusCode })),
  ];
  const summary = { totalUnitCount: countPieces(cart.entries) };
  if (!entryErrors.length && !globalErrors.length) return { result: { cart: summary } };
  return {
    result: {
      cart: summary,
      cartValidationResponse: {
        ...(entryErrors.length > 0 && { cartEntryErrors: Object.fromEntries(entryErrors) }),
        ...(globalErrors.length > 0 && { globalErrors }),
      },
    },
  };
}

const sendBillingDetails: StoreCartHandler = (cart, c) => {
  const { shopper } = c.var;
  const record = toStoreCartRecord(cart);
  return c.json<StoreBillingDetails>({
    ...validateCart(cart),
    cart: record,
    loyaltyInfo: record.loyaltyInfo,
    availablePaymentModes: getPaymentModes(cart),
    supportedNetBanks: NET_BANKS,
    supportedWallets: Object.fromEntries(WALLETS.map(({ key, value }) => [key, value])),
    ...(shopper && {
      ...getSavedCards(cart, shopper),
      paymentInfo: { paymentGatewayRequestData: toPayerRecord(shopper) },
    }),
  });
};

type Authorization = NonNullable<
  NonNullable<StoreOrderResponse['cartValidationResponse']>['authorizationResult']
>;
interface OrderRequest {
  cartId: string;
  paymentMode?: string;
  /** "true" if the shopper pays with a UPI app on their phone. */
  intent?: string;
  cardPaymentInfo?: { paymentMode?: string };
}

/**
 * Starts a payment. Returns the query that opens a UPI app, or the address of the bank's page, which the app can't show
 * for payments in a store yet.
 */
function requestPayment(cart: Cart, { intent, ...request }: OrderRequest): Authorization {
  const paymentMode = request.paymentMode ?? request.cardPaymentInfo?.paymentMode ?? 'CREDIT_CARD';
  const amount = startTransaction(cart, paymentMode).amount.toFixed(2);
  const txnid = getOrderCode(cart);
  if (intent === 'true') {
    const upiParameters = new URLSearchParams({ pa: 'store@kvsand', tr: txnid, am: amount, cu: 'INR' });
    return { intentURIData: String(upiParameters) };
  }
  return { encodedHtml: JSON.stringify({ auth_txn_url: BANK_PAGE, txnid, amount }) };
}

/**
 * Places the order if points, credit and gift cards cover the total. Otherwise starts a payment at the bank, which
 * places the order when the shopper approves.
 */
const submitOrder: StoreCartHandler = async (cart, c) => {
  const { shopper } = c.var;
  const request = await c.req.json<OrderRequest>();
  if (!shopper || request.cartId !== cart.code) return sendCartNotFound(c);
  const isPaid = cart.entries.length > 0 && !calculateTotals(cart.entries, shopper, cart).total;
  const hasPaymentMode = isPaid || request.paymentMode || request.cardPaymentInfo;
  const checked = validateCart(cart, hasPaymentMode ? [] : ['cart.paymentmode.missing']);
  if (checked.result?.cartValidationResponse) return c.json<StoreOrderResponse>(checked);
  const orderCode = getOrderCode(cart);
  const authorization = isPaid ? { paymentStatus: 'SUCCESS' } : requestPayment(cart, request);
  if (isPaid) placeOrder(cart, shopper);
  return c.json<StoreOrderResponse>({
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
  const transaction = findTransaction(c.req.param('code') ?? '');
  if (!transaction) return sendError(c, 404, 'UnknownIdentifierError', 'No such order');
  return c.json({ status: transaction.isPaid ? 'Success' : 'Pending' });
}

/** Reports whether the staff have removed the security tags. In the sandbox, they have as soon as the order exists. */
export const sendDetaggingStatus = (c: Context<CommerceEnv>) => {
  const order = findOrder(c.req.query('orderId') ?? '', c.var.shopper);
  return c.json({ orders: order ? [{ hasDetagged: true }] : [] });
};
