/**
 * Handles the requests for paying in a store: sends the bill, places the order, and sends the status of its payment.
 */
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
import type { Cart } from '../../../sandboxData';
import { BANK_PAGE } from '../../bank';
import { toPayerRecord } from '../carts/billing';
import { redeemGiftCard, redeemPoints, removeGiftCard } from '../carts/partPayments';
import { getPaymentModes } from '../carts/paymentModes';
import { type CommerceEnv, sendCartNotFound, sendError } from '../http';
import { getSavedCards } from '../payments/cardOffers';
import { type StoreCartHandler, withOwnStoreCart } from './storeCart';
import { toStoreCartRecord } from './storeCartRecord';

/**
 * Returns the cart's item count, and the errors that prevent the order. If there are no errors, the field
 * `cartValidationResponse` is missing.
 */
function toCartCheckResponse(cart: Cart, otherErrorCodes: readonly string[] = []): CartCheckResponse {
  const validation = toStoreCartRecord(cart).cartValidationResponse;
  // For an online cart, these errors are a list. In a store, the app expects an object whose keys are the entries'
  // numbers.
  const entryErrors = (validation?.cartEntryErrors ?? []).map(({ key, value }) => [key, value]);
  const globalErrors = [
    ...(validation?.globalErrors ?? []),
    ...otherErrorCodes.map((statusCode) => ({ statusCode })),
  ];
  const cartSummary = { totalUnitCount: countPieces(cart.entries) };
  if (!entryErrors.length && !globalErrors.length) return { result: { cart: cartSummary } };
  return {
    result: {
      cart: cartSummary,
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
    ...toCartCheckResponse(cart),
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
 * Starts a payment. If the shopper pays with a UPI app, returns the query that opens the app. Otherwise returns the URL
 * of the bank's page.
 */
function startPayment(cart: Cart, { intent, ...request }: OrderRequest): Authorization {
  const paymentMode = request.paymentMode ?? request.cardPaymentInfo?.paymentMode ?? 'CREDIT_CARD';
  const amount = startTransaction(cart, paymentMode).amount.toFixed(2);
  const txnid = getOrderCode(cart);
  const paysWithUpiApp = intent === 'true';
  if (paysWithUpiApp) {
    // The parameters have the names that all UPI apps understand: payee, transaction, amount and currency.
    const upiParameters = new URLSearchParams({ pa: 'store@kvsand', tr: txnid, am: amount, cu: 'INR' });
    return { intentURIData: String(upiParameters) };
  }
  return { encodedHtml: JSON.stringify({ auth_txn_url: BANK_PAGE, txnid, amount }) };
}

/**
 * Starts a payment at the bank. The order is placed when the shopper approves the payment. If points, credit and gift
 * cards have already paid everything, the order is placed at once.
 */
const submitStoreOrder: StoreCartHandler = async (cart, c) => {
  const { shopper } = c.var;
  const request = await c.req.json<OrderRequest>();
  if (!shopper || request.cartId !== cart.code) return sendCartNotFound(c);
  const isFullyPaid = cart.entries.length > 0 && !calculateTotals(cart.entries, shopper, cart).total;
  const hasPaymentMode = isFullyPaid || request.paymentMode || request.cardPaymentInfo;
  const cartCheck = toCartCheckResponse(cart, hasPaymentMode ? [] : ['cart.paymentmode.missing']);
  if (cartCheck.result?.cartValidationResponse) return c.json<StoreOrderResponse>(cartCheck);
  const orderCode = getOrderCode(cart);
  const authorization = isFullyPaid ? { paymentStatus: 'SUCCESS' } : startPayment(cart, request);
  if (isFullyPaid) placeOrder(cart, shopper);
  return c.json<StoreOrderResponse>({
    ...cartCheck,
    order: { code: orderCode },
    cartValidationResponse: { authorizationResult: { orderCode, ...authorization } },
  });
};

export const checkout = new Hono<CommerceEnv>()
  .get('/billingDetails', withOwnStoreCart(sendBillingDetails))
  .post('/redeemPoints', withOwnStoreCart(redeemPoints))
  .post('/gift-card/apply', withOwnStoreCart(redeemGiftCard))
  .post('/gift-card/remove', withOwnStoreCart(removeGiftCard))
  .post('/placeOrder', withOwnStoreCart(submitStoreOrder))
  .post('/createPendingPaymentTransaction', withOwnStoreCart(submitStoreOrder));

export function sendPaymentStatus(c: Context) {
  const transaction = findTransaction(c.req.param('code') ?? '');
  if (!transaction) return sendError(c, 404, 'UnknownIdentifierError', 'No such order');
  return c.json({ status: transaction.isPaid ? 'Success' : 'Pending' });
}

/**
 * Sends whether the staff have removed the security tags from the products of an order. In the sandbox, the tags are
 * removed as soon as the order exists.
 */
export const sendSecurityTagStatus = (c: Context<CommerceEnv>) => {
  const order = findOrder(c.req.query('orderId') ?? '', c.var.shopper);
  return c.json({ orders: order ? [{ hasDetagged: true }] : [] });
};
