/** Handles the request that the PAY NOW button sends. It places the order, or starts a payment at the bank. */
import { createHash } from 'node:crypto';
import { calculateTotals, createLines } from '../../../business/basket';
import { isVanSlotAvailable } from '../../../business/delivery';
import { getOrderCode, placeOrder } from '../../../business/orders';
import { PAY_ON_DELIVERY } from '../../../business/payment';
import { approvePaymentAndPlaceOrder, startTransaction } from '../../../business/transactions';
import { isRegularProduct } from '../../../catalogue/products';
import { type Cart, findCartById, runEventScheduledBefore } from '../../../sandboxData';
import type { Shopper } from '../../../shoppers';
import { BANK_PAGE } from '../../bank';
import { getPaymentModes } from '../carts/paymentModes';
import { getCartWithErrors, VAN_UNAVAILABLE_ERROR } from '../carts/shipping';
import { type SignedInContext, sendCartNotFound } from '../http';

const MERCHANT_KEY = 'KVSAND';

/**
 * Fields of the request. Only the cart's ID is always present. The other fields depend on the payment mode, and payment
 * on delivery needs none of them.
 */
interface PaymentRequest {
  cartId: string;
  /** Only sent for a new card. */
  paymentMode?: string;
  /** ID of a saved card, or an empty text for a new card. Only sent for cards. */
  subscriptionId?: string;
  encodedEMIInfo?: string;
  bankName?: string;
  walletName?: string;
  upiPSP?: string;
  vpa?: string;
  bnplMerchant?: string;
  bankOfferDetails?: { offerKey?: string };
}

/**
 * Returns the payment mode that the shopper has chosen. Most requests don't name it, but each mode has its own fields.
 */
function getPaymentMode({ paymentMode, subscriptionId, ...request }: PaymentRequest) {
  const isCardPayment = subscriptionId !== undefined;
  if (isCardPayment) return paymentMode || 'CREDIT_CARD';
  if (request.encodedEMIInfo) return 'EMI';
  if (request.bankName) return 'NET_BANKING';
  if (request.walletName) return 'WALLET';
  if (request.upiPSP || request.vpa) return 'UPI';
  return request.bnplMerchant ? 'BNPL' : PAY_ON_DELIVERY;
}

/** Checks whether the cart can be paid in the requested mode. */
function isModeAvailable(cart: Cart, requestedMode: string) {
  // Only payment on delivery has a fee. The total that the shopper saw includes the fee if this mode is selected in the
  // cart, so the request must agree with the cart.
  const wasFeeShown = cart.payMode === PAY_ON_DELIVERY;
  const needsFee = requestedMode === PAY_ON_DELIVERY;
  if (wasFeeShown !== needsFee) return false;
  return getPaymentModes(cart).some(({ code, enabled }) => enabled && code === requestedMode);
}

/**
 * Returns an error code for each reason that prevents the payment. `shownOfferKey` identifies the bank's discount that
 * the app shows.
 */
function getPaymentErrorCodes(cart: Cart, requestedMode: string, shownOfferKey?: string) {
  const { entries, owner, address, isCollected } = cart;
  const isFullyPaid = !calculateTotals(entries, owner, cart).total;
  const needsDelivery = !isCollected && createLines(entries).some(({ product }) => isRegularProduct(product));
  const errorCodes: string[] = [];
  if (needsDelivery && !address) errorCodes.push('cart.delivery.address.missing');
  if (needsDelivery && address && !isVanSlotAvailable(cart)) errorCodes.push(VAN_UNAVAILABLE_ERROR);
  if (!isFullyPaid && !isModeAvailable(cart, requestedMode)) errorCodes.push('cart.paymentmode.missing');
  // With another discount, the total would differ from the one that the shopper saw.
  if (shownOfferKey !== cart.bankOfferKey) errorCodes.push('cart.doublePromotion.error');
  return errorCodes;
}

/** Starts a payment at the bank, and returns the data that the app passes to the payment gateway. */
function startBankPayment(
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
 * Starts a payment at the bank. The order is placed when the shopper approves the payment on the bank's page. Some
 * orders are placed at once, because they need no approval: the shopper pays on delivery, has already paid everything
 * with points, credit and gift cards, or has used the "pay later" company before.
 */
export async function submitOrder(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const request = await c.req.json<PaymentRequest>();
  // Scenarios can change the cart just before this request, for example by selling out a product.
  runEventScheduledBefore(c.req.path, concept, shopper);
  const cart = findCartById(request.cartId, concept, shopper);
  if (!cart) return sendCartNotFound(c);
  const errorCodes = getPaymentErrorCodes(cart, getPaymentMode(request), request.bankOfferDetails?.offerKey);
  const { cartValidationResponse } = getCartWithErrors(cart, errorCodes);
  if (cartValidationResponse) return c.json({ cartValidationResponse });
  const transaction = { code: getOrderCode(cart) };
  const isFullyPaid = !calculateTotals(cart.entries, shopper, cart).total;
  if (cart.payMode === PAY_ON_DELIVERY || isFullyPaid) {
    // Remove the bank payment that the shopper may have started earlier. It must not become a part of this order.
    cart.transaction = undefined;
    placeOrder(cart, shopper);
    return c.json({ transaction });
  }
  const kvnPayuData = startBankPayment(cart, shopper, request);
  const hasUsedPayLaterCompany = shopper.payLater.includes(request.bnplMerchant ?? '');
  if (hasUsedPayLaterCompany) approvePaymentAndPlaceOrder(transaction.code, Number(kvnPayuData.amount));
  return c.json({ transaction, kvnPayuData });
}
