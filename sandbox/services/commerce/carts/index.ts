/** Online carts of guests and signed-in shoppers. */
import { Hono } from 'hono';
import type { AddToBasketResponse } from '@/features/basket/state/addToBasket';
import type { CartResponse } from '@/features/basket/state/cartResponse';
import type { CartInfo, CartSummary } from '@/features/basket/state/headerCart';
import { changeQuantityBy, countPieces, setQuantity } from '../../../business/basket';
import { findProduct } from '../../../catalogue';
import {
  addCart,
  type Cart,
  findCart,
  findCartById,
  mergeCarts,
  runEventScheduledBefore,
} from '../../../sandboxData';
import type { Entry, Receiver, Shopper } from '../../../shoppers';
import {
  type CartContext,
  type CommerceEnv,
  requireOwnUser,
  sendCartNotFound,
  sendError,
  sendProductError,
} from '../http';
import { toCompleteLookRecord } from '../products';
import { addFavourite } from '../wishlist';
import { chooseCollectionAndStartPaymentStep, chooseDeliveryAndStartPaymentStep } from './billing';
import { toCartRecord } from './cartRecord';
import { redeemGiftCard, removeGiftCard, sendPayLaterCompanies, updateCreditUse } from './partPayments';
import { changePaymentMode } from './paymentModes';
import { changeDeliveryMode, sendDeliverySlots, startCheckout } from './shipping';
import { addVoucher, deleteVoucher } from './vouchers';

type CartHandler = (cart: Cart, c: CartContext) => Response | Promise<Response>;

/**
 * Passes the cart whose ID is in the path to the handler. Removes the bank's discount first, because the discount only
 * applied to the cart as it was before. With `keepsBankOffer`, the discount stays.
 */
const withCart =
  (handle: CartHandler, { keepsBankOffer = false } = {}) =>
  (c: CartContext) => {
    const cart = findCartById(c.req.param('id'), c.var.concept, c.var.shopper);
    if (!cart) return sendCartNotFound(c);
    if (!keepsBankOffer) cart.bankOfferKey = undefined;
    return handle(cart, c);
  };

/** Passes the cart and its shopper to the handler. Rejects guests, because only signed-in shoppers can check out. */
const withCheckoutCart =
  (handle: (cart: Cart, shopper: Shopper, c: CartContext) => Response | Promise<Response>) =>
  (c: CartContext) => {
    const { concept, shopper } = c.var;
    if (!shopper) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
    // Scenarios can change the cart just before this request, for example by selling out a product.
    runEventScheduledBefore(c.req.path, concept, shopper);
    return withCart((cart) => handle(cart, shopper, c))(c);
  };

/**
 * Passes the cart and one of its entries to the handler. The path contains the entry's index, which changes when an
 * earlier entry is removed.
 */
const withCartEntry = (handle: (cart: Cart, entry: Entry, c: CartContext) => Response | Promise<Response>) =>
  withCart((cart, c) => {
    const entry = cart.entries[Number(c.req.param('entry'))];
    return entry ? handle(cart, entry, c) : sendError(c, 400, 'CartEntryError', 'Entry not found');
  });

const sendOk = (c: CartContext) => c.body(null, 200);

/** Converts a text to a quantity. Returns undefined unless the text is a whole number that isn't negative. */
const parseQuantity = (text = '') => (/^\d+$/.test(text) ? Number(text) : undefined);

/** Adds the product that the request's query names to the cart. `receiver` is the person who gets a gift card. */
function addProduct(cart: Cart, c: CartContext, receiver?: Receiver) {
  const { code = '', qty = '1' } = c.req.query();
  const quantity = parseQuantity(qty);
  if (!quantity) return sendError(c, 400, 'ValidationError', 'Invalid quantity');
  const problem = changeQuantityBy(cart, code, quantity, receiver);
  const isMembership = findProduct(code)?.special.isMembership;
  if (isMembership && problem === 'limit') {
    return sendError(c, 400, 'CommerceCartModificationError', 'subscription.pdp.threshold.breach');
  }
  if (problem) return sendProductError(c, problem);
  const entries = cart.entries.map((entry) => ({ productCode: entry.code, quantity: entry.quantity }));
  return c.json<AddToBasketResponse>({
    statusCode: 'success',
    productsQuantity: { entries },
    ...(isMembership && { membershipBenefit: true }),
  });
}

async function addGiftCard(cart: Cart, c: CartContext) {
  const { receiverName, receiverEmail, receiverMobileNo, receiverMessage } =
    await c.req.json<Record<string, string | undefined>>();
  if (!receiverName || !receiverEmail) return sendError(c, 400, 'ValidationError', 'The receiver is missing');
  return addProduct(cart, c, {
    name: receiverName,
    email: receiverEmail,
    mobile: receiverMobileNo ?? '',
    message: receiverMessage ?? '',
  });
}

async function updateQuantity(cart: Cart, entry: Entry, c: CartContext) {
  const form = new URLSearchParams(await c.req.text());
  const quantity = parseQuantity(form.get('qty') ?? '');
  if (quantity === undefined) return sendError(c, 400, 'ValidationError', 'Invalid quantity');
  if (form.get('code') !== entry.code) return sendProductError(c, 'unknown');
  const problem = setQuantity(cart, entry, quantity);
  return problem ? sendProductError(c, problem) : sendOk(c);
}

function removeEntry(cart: Cart, entry: Entry, c: CartContext) {
  cart.entries.splice(cart.entries.indexOf(entry), 1);
  return sendOk(c);
}

function moveToWishlist(cart: Cart, entry: Entry, c: CartContext) {
  const { shopper } = c.var;
  const code = c.req.query('productCode') ?? '';
  if (!shopper) return sendError(c, 401, 'AccessDeniedError', 'Access is denied');
  if (findProduct(code) !== findProduct(entry.code)) return sendProductError(c, 'unknown');
  addFavourite(shopper, code);
  return removeEntry(cart, entry, c);
}

/** Sends the products that complete the look of the product in the path. */
function sendCompleteLook(cart: Cart, c: CartContext) {
  const product = findProduct(c.req.param('product') ?? '');
  return product ? c.json(toCompleteLookRecord(product, cart)) : sendProductError(c, 'unknown');
}

export const carts = new Hono<CommerceEnv>()
  .use(requireOwnUser)
  .post('/', (c) => {
    const { concept, shopper } = c.var;
    // After a sign-in, the app sends the ID of the guest's cart, to add its products to the shopper's cart.
    const guestCartId = c.req.query('toMergeCartGuid');
    const guestCart = guestCartId && findCart(concept, { guestCartGuid: guestCartId });
    if (guestCartId && !guestCart) return sendCartNotFound(c);
    const cart = findCart(concept, { owner: shopper }) ?? addCart(concept, shopper);
    if (!guestCart) return c.json<CartInfo>({ code: cart.code, guid: cart.guid });
    mergeCarts(guestCart, cart);
    return c.json<CartResponse>(toCartRecord(cart));
  })
  .get(
    '/:id',
    withCart((cart, c) => c.json<CartResponse>(toCartRecord(cart, c.req.query('pincode')))),
  )
  .get(
    '/:id/entry-count',
    withCart(
      ({ code, guid, entries }, c) =>
        c.json<CartSummary>({ code, guid, totalUnitCount: countPieces(entries) }),
      { keepsBankOffer: true },
    ),
  )
  .get('/:id/preBasketPage/product/:product', withCart(sendCompleteLook, { keepsBankOffer: true }))
  .post(
    '/:id/entries',
    withCart((cart, c) => addProduct(cart, c)),
  )
  .post('/:id/giftcard/entries', withCart(addGiftCard))
  .patch('/:id/entries/:entry', withCartEntry(updateQuantity))
  .delete('/:id/entries/:entry', withCartEntry(removeEntry))
  .delete('/:id/entries/:entry/moveToWishlist', withCartEntry(moveToWishlist))
  .get('/:id/shippingDetails', withCheckoutCart(startCheckout))
  .post('/:id/changeDeliveryMode', withCart(changeDeliveryMode))
  .get('/:id/region/areas/slots', withCart(sendDeliverySlots))
  .post('/:id/billingDetails', withCheckoutCart(chooseDeliveryAndStartPaymentStep))
  .post('/:id/addClickCollect', withCheckoutCart(chooseCollectionAndStartPaymentStep))
  .post('/:id/changePayMode', withCart(changePaymentMode))
  .post('/:id/selectWallet', withCheckoutCart(updateCreditUse))
  .post('/:id/gift-card/apply', withCart(redeemGiftCard))
  .post('/:id/gift-card/remove', withCart(removeGiftCard))
  .post('/:id/checkBnplMerchantEligibility', withCheckoutCart(sendPayLaterCompanies))
  .post('/:id/vouchers', withCart(addVoucher))
  .delete('/:id/vouchers/:voucher', withCart(deleteVoucher));
