/** Paying in a store: what an order comes to there, and how it is placed or paid. */
import { type Context, Hono } from 'hono';
import type { Checked, StoreBill, StoreOrder } from '@/features/instore/api/payment';
import { sumsOf, unitsIn } from '../../../business/basket';
import { findOrder, orderCodeOf, placeOrder } from '../../../business/orders';
import { NET_BANKS, WALLETS } from '../../../business/payment';
import { askBank, findTransaction } from '../../../business/transactions';
import type { Cart } from '../../../world';
import { BANK_PAGE } from '../../bank';
import { type Asked, noCart, refusal } from '../answers';
import { payerOf } from '../carts/billing';
import { payModesFor } from '../carts/payModes';
import { addGiftCard, redeem, removeGiftCard } from '../carts/tenders';
import { savedCards } from '../payments/cardOffers';
import { type Answer, ofOwn } from './asked';
import { storeCartRecord } from './record';

function check(cart: Cart, more: readonly string[] = []): Checked {
  const { cartEntryErrors, globalErrors } = storeCartRecord(cart).cartValidationResponse ?? {};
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

const bill: Answer = (cart, c) => {
  const { shopper } = c.var;
  const record = storeCartRecord(cart);
  return c.json<StoreBill>({
    ...check(cart),
    cart: record,
    loyaltyInfo: record.loyaltyInfo,
    availablePaymentModes: payModesFor(cart),
    supportedNetBanks: NET_BANKS,
    supportedWallets: Object.fromEntries(WALLETS.map(({ key, value }) => [key, value])),
    ...(shopper && {
      ...savedCards(cart, shopper),
      paymentInfo: { paymentGatewayRequestData: payerOf(shopper) },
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
function askForMoney(cart: Cart, { intent, ...request }: OrderRequest): Authorization {
  const mode = request.paymentMode ?? request.cardPaymentInfo?.paymentMode ?? 'CREDIT_CARD';
  const amount = askBank(cart, mode).amount.toFixed(2);
  const txnid = orderCodeOf(cart);
  return intent === 'true'
    ? { intentURIData: `${new URLSearchParams({ pa: 'store@kvsand', tr: txnid, am: amount, cu: 'INR' })}` }
    : { encodedHtml: JSON.stringify({ auth_txn_url: BANK_PAGE, txnid, amount }) };
}

/** What is paid for already is ordered at once. Anything else waits for the bank. */
const order: Answer = async (cart, c) => {
  const { shopper } = c.var;
  const request = await c.req.json<OrderRequest>();
  if (!shopper || request.cartId !== cart.code) return noCart(c);
  const isPaid = cart.entries.length > 0 && !sumsOf(cart.entries, shopper, cart).total;
  const hasWay = isPaid || request.paymentMode || request.cardPaymentInfo;
  const checked = check(cart, hasWay ? [] : ['cart.paymentmode.missing']);
  if (checked.result?.cartValidationResponse) return c.json<StoreOrder>(checked);
  const orderCode = orderCodeOf(cart);
  const authorization = isPaid ? { paymentStatus: 'SUCCESS' } : askForMoney(cart, request);
  if (isPaid) placeOrder(cart, shopper);
  return c.json<StoreOrder>({
    ...checked,
    order: { code: orderCode },
    cartValidationResponse: { authorizationResult: { orderCode, ...authorization } },
  });
};

export const checkout = new Hono<Asked>()
  .get('/billingDetails', ofOwn(bill))
  .post('/redeemPoints', ofOwn(redeem))
  .post('/gift-card/apply', ofOwn(addGiftCard))
  .post('/gift-card/remove', ofOwn(removeGiftCard))
  .post('/placeOrder', ofOwn(order))
  .post('/createPendingPaymentTransaction', ofOwn(order));

export function paymentStatus(c: Context) {
  const found = findTransaction(c.req.param('code') ?? '');
  if (!found) return refusal(c, 404, 'UnknownIdentifierError', 'No such order');
  return c.json({ status: found.isPaid ? 'Success' : 'Pending' });
}

/** The staff at the door are quick. */
export const detagging = (c: Context<Asked>) => {
  const order = findOrder(c.req.query('orderId') ?? '', c.var.shopper);
  return c.json({ orders: order ? [{ hasDetagged: true }] : [] });
};
