/** PAY NOW: places the order, or sends the shopper to the bank. */
import { createHash } from 'node:crypto';
import { linesOf, sumsOf } from '../../../business/basket';
import { isVanFree } from '../../../business/delivery';
import { orderCodeOf, placeOrder } from '../../../business/orders';
import { ON_DELIVERY } from '../../../business/payment';
import { approve, askBank } from '../../../business/transactions';
import { isGoods } from '../../../catalogue/products';
import type { Shopper } from '../../../shoppers';
import { type Cart, cartNamed, letHappen } from '../../../world';
import { BANK_PAGE } from '../../bank';
import { getPaymentModes } from '../carts/paymentModes';
import { VAN_UNAVAILABLE, validateCart } from '../carts/shipping';
import { type SignedInContext, sendCartNotFound } from '../http';

const MERCHANT_KEY = 'KVSAND';

/** Each way of paying tells something else about itself; on delivery there is nothing to tell. */
interface PaymentRequest {
  cartId: string;
  /** Of a card that is typed in. */
  paymentMode?: string;
  /** Of a saved card, or empty. */
  subscriptionId?: string;
  encodedEMIInfo?: string;
  bankName?: string;
  walletName?: string;
  upiPSP?: string;
  vpa?: string;
  bnplMerchant?: string;
  bankOfferDetails?: { offerKey?: string };
}

function getPaymentMode({ paymentMode, subscriptionId, ...request }: PaymentRequest) {
  if (subscriptionId !== undefined) return paymentMode || 'CREDIT_CARD';
  if (request.encodedEMIInfo) return 'EMI';
  if (request.bankName) return 'NET_BANKING';
  if (request.walletName) return 'WALLET';
  if (request.upiPSP || request.vpa) return 'UPI';
  return request.bnplMerchant ? 'BNPL' : ON_DELIVERY;
}

/** What is charged for payment on delivery is in the sum that the shopper saw, or isn't. */
function isModeAvailable(cart: Cart, mode: string) {
  const isAgreed = (mode === ON_DELIVERY) === (cart.payMode === ON_DELIVERY);
  return isAgreed && getPaymentModes(cart).some(({ code, enabled }) => enabled && code === mode);
}

function findProblems(cart: Cart, mode: string, offer?: string) {
  const { entries, owner, address, isCollected } = cart;
  const isPaid = !sumsOf(entries, owner, cart).total;
  const isSent = !isCollected && linesOf(entries).some(({ product }) => isGoods(product));
  return [
    ...(isSent && !address ? ['cart.delivery.address.missing'] : []),
    ...(isSent && address && !isVanFree(cart) ? [VAN_UNAVAILABLE] : []),
    ...(isPaid || isModeAvailable(cart, mode) ? [] : ['cart.paymentmode.missing']),
    // The app shows another sum than the order would come to.
    ...(offer === cart.bankOffer ? [] : ['cart.doublePromotion.error']),
  ];
}

/** What the app hands on to the gateway. */
function createGatewayRequest(
  cart: Cart,
  { firstName, uid, signInMobile, customerPK }: Shopper,
  request: PaymentRequest,
) {
  const txnid = orderCodeOf(cart);
  const { bankName, walletName, subscriptionId, bnplMerchant } = request;
  const amount = askBank(cart, getPaymentMode(request), bnplMerchant).amount.toFixed(2);
  return {
    key: MERCHANT_KEY,
    txnid,
    amount,
    productinfo: `Order ${txnid}`,
    firstname: firstName,
    email: uid,
    phone: signInMobile.slice(-10),
    surl: `${BANK_PAGE}/success`,
    furl: `${BANK_PAGE}/failure`,
    user_credentials: `${MERCHANT_KEY}:${customerPK}`,
    udf1: cart.code,
    hash: createHash('sha256').update(`${MERCHANT_KEY}|${txnid}|${amount}`).digest('hex'),
    auth_txn_url: BANK_PAGE,
    bankCode: bankName ?? walletName,
    store_card_token: subscriptionId && `card-${subscriptionId}`,
    // Pay later opens with a page of its own, which leads on to the bank's.
    acsTemplate:
      bnplMerchant &&
      `<!doctype html><script>location.replace('${BANK_PAGE}?${new URLSearchParams({ txnid, amount })}')</script>`,
  };
}

/**
 * An order is placed at once when it is paid at the door, paid for already, or lent by a company that knows the shopper.
 * Any other waits for the bank.
 */
export async function preparePayment(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const request = await c.req.json<PaymentRequest>();
  const { cartId } = request;
  letHappen(c.req.path, concept, shopper);
  const cart = cartNamed(cartId, concept, shopper);
  if (!cart) return sendCartNotFound(c);
  const { cartValidationResponse } = validateCart(
    cart,
    findProblems(cart, getPaymentMode(request), request.bankOfferDetails?.offerKey),
  );
  if (cartValidationResponse) return c.json({ cartValidationResponse });
  const transaction = { code: orderCodeOf(cart) };
  if (cart.payMode === ON_DELIVERY || !sumsOf(cart.entries, shopper, cart).total) {
    placeOrder(Object.assign(cart, { transaction: undefined }), shopper);
    return c.json({ transaction });
  }
  const kvnPayuData = createGatewayRequest(cart, shopper, request);
  if (shopper.payLater.includes(request.bnplMerchant ?? ''))
    approve(transaction.code, Number(kvnPayuData.amount));
  return c.json({ transaction, kvnPayuData });
}
