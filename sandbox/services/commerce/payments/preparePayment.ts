/** Handles the request of the PAY NOW button. It places the order, or starts a payment at the bank. */
import { createHash } from 'node:crypto';
import { calculateTotals, createLines } from '../../../business/basket';
import { isVanSlotAvailable } from '../../../business/delivery';
import { getOrderCode, placeOrder } from '../../../business/orders';
import { PAY_ON_DELIVERY } from '../../../business/payment';
import { approvePayment, startTransaction } from '../../../business/transactions';
import { isRegularProduct } from '../../../catalogue/products';
import type { Shopper } from '../../../shoppers';
import { type Cart, findCartById, runScheduledEvent } from '../../../world';
import { BANK_PAGE } from '../../bank';
import { getPaymentModes } from '../carts/paymentModes';
import { VAN_UNAVAILABLE_ERROR, validateCart } from '../carts/shipping';
import { type SignedInContext, sendCartNotFound } from '../http';

const MERCHANT_KEY = 'KVSAND';

/** The request's fields depend on the payment mode. For payment on delivery, there is only the cart's ID. */
interface PaymentRequest {
  cartId: string;
  /** Sent for a new card. */
  paymentMode?: string;
  /** ID of a saved card, or an empty text for a new card. */
  subscriptionId?: string;
  encodedEMIInfo?: string;
  bankName?: string;
  walletName?: string;
  upiPSP?: string;
  vpa?: string;
  bnplMerchant?: string;
  bankOfferDetails?: { offerKey?: string };
}

/** Returns the payment mode, which only the fields of the request reveal. */
function getPaymentMode({ paymentMode, subscriptionId, ...request }: PaymentRequest) {
  if (subscriptionId !== undefined) return paymentMode || 'CREDIT_CARD';
  if (request.encodedEMIInfo) return 'EMI';
  if (request.bankName) return 'NET_BANKING';
  if (request.walletName) return 'WALLET';
  if (request.upiPSP || request.vpa) return 'UPI';
  return request.bnplMerchant ? 'BNPL' : PAY_ON_DELIVERY;
}

/**
 * Checks whether the cart can be paid in the requested mode. Payment on delivery must also be selected in the cart, and
 * no other mode may be requested then. Otherwise the total that the shopper saw has the wrong fee.
 */
function isModeAvailable(cart: Cart, mode: string) {
  const isFeeCorrect = (mode === PAY_ON_DELIVERY) === (cart.payMode === PAY_ON_DELIVERY);
  return isFeeCorrect && getPaymentModes(cart).some(({ code, enabled }) => enabled && code === mode);
}

/**
 * Returns an error code for each reason that prevents the payment. `offerKey` identifies the bank's discount that the
 * app shows.
 */
function findProblems(cart: Cart, mode: string, offerKey?: string) {
  const { entries, owner, address, isCollected } = cart;
  const isFullyPaid = !calculateTotals(entries, owner, cart).total;
  const needsDelivery = !isCollected && createLines(entries).some(({ product }) => isRegularProduct(product));
  const problems: string[] = [];
  if (needsDelivery && !address) problems.push('cart.delivery.address.missing');
  if (needsDelivery && address && !isVanSlotAvailable(cart)) problems.push(VAN_UNAVAILABLE_ERROR);
  if (!isFullyPaid && !isModeAvailable(cart, mode)) problems.push('cart.paymentmode.missing');
  // With another discount, the total would differ from the one that the shopper saw.
  if (offerKey !== cart.bankOffer) problems.push('cart.doublePromotion.error');
  return problems;
}

/** Starts a payment at the bank, and returns the data that the app passes to the payment gateway. */
function createGatewayRequest(
  cart: Cart,
  { firstName, uid, signInMobile, customerPK }: Shopper,
  request: PaymentRequest,
) {
  const txnid = getOrderCode(cart);
  const { bankName, walletName, subscriptionId, bnplMerchant } = request;
  const amount = startTransaction(cart, getPaymentMode(request), bnplMerchant).amount.toFixed(2);
  const bankPageUrl = `${BANK_PAGE}?${new URLSearchParams({ txnid, amount })}`;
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
    // For "pay later", the gateway expects a page that redirects to the bank's page.
    acsTemplate: bnplMerchant && `<!doctype html><script>location.replace('${bankPageUrl}')</script>`,
  };
}

/**
 * Places the order, or starts a payment at the bank, whose page then places the order when the shopper approves. The
 * order needs no bank page if the shopper pays on delivery, if points, credit and gift cards cover the total, or if the
 * shopper has used this "pay later" company before.
 */
export async function preparePayment(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const request = await c.req.json<PaymentRequest>();
  // Scenarios can change the cart just before this request, for example by selling out a product.
  runScheduledEvent(c.req.path, concept, shopper);
  const cart = findCartById(request.cartId, concept, shopper);
  if (!cart) return sendCartNotFound(c);
  const problems = findProblems(cart, getPaymentMode(request), request.bankOfferDetails?.offerKey);
  const { cartValidationResponse } = validateCart(cart, problems);
  if (cartValidationResponse) return c.json({ cartValidationResponse });
  const transaction = { code: getOrderCode(cart) };
  const isFullyPaid = !calculateTotals(cart.entries, shopper, cart).total;
  if (cart.payMode === PAY_ON_DELIVERY || isFullyPaid) {
    // Remove a bank payment that the shopper has started earlier, because it no longer belongs to this order.
    placeOrder(Object.assign(cart, { transaction: undefined }), shopper);
    return c.json({ transaction });
  }
  const kvnPayuData = createGatewayRequest(cart, shopper, request);
  const hasUsedPayLater = shopper.payLater.includes(request.bnplMerchant ?? '');
  if (hasUsedPayLater) approvePayment(transaction.code, Number(kvnPayuData.amount));
  return c.json({ transaction, kvnPayuData });
}
