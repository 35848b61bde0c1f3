/** The carts of guests and signed-in shoppers. */
import { Hono } from 'hono';
import type { AddToBasketAnswer } from '@/features/basket/state/addToBasket';
import type { CartAnswer } from '@/features/basket/state/cartAnswer';
import type { CartInfo, CartSummary } from '@/features/basket/state/headerCart';
import { change, setQuantity, unitsIn } from '../../../business/basket';
import { findProduct } from '../../../catalogue';
import type { Entry, Receiver, Shopper } from '../../../shoppers';
import { type Cart, cartNamed, findCart, letHappen, makeCart, mergeCarts } from '../../../world';
import { type Asked, noCart, type OfCart, onlyOwn, refusal, refuse } from '../answers';
import { references } from '../products';
import { addFavourite } from '../wishlist';
import { addClickCollect, billingDetails } from './billing';
import { changePayMode } from './payModes';
import { cartRecord } from './record';
import { changeDeliveryMode, shippingDetails, slots } from './shipping';
import { addGiftCard, payLaterCompanies, removeGiftCard, selectWallet } from './tenders';
import { apply, remove } from './vouchers';

type Answer = (cart: Cart, c: OfCart) => Response | Promise<Response>;

/** For resources that only look at a cart. */
const lookAt = (answer: Answer) => (c: OfCart) => {
  const cart = cartNamed(c.req.param('id'), c.var.concept, c.var.shopper);
  return cart ? answer(cart, c) : noCart(c);
};

/** For resources of one cart. The offer of a bank was for the cart as it stood: it is gone once the cart is asked for. */
const of = (answer: Answer) =>
  lookAt((cart, c) => {
    cart.bankOffer = undefined;
    return answer(cart, c);
  });

/** For the checkout, which only a signed-in shopper reaches. */
const atCheckout = (answer: (cart: Cart, shopper: Shopper, c: OfCart) => Response | Promise<Response>) => {
  return (c: OfCart) => {
    const { concept, shopper } = c.var;
    if (!shopper) return refusal(c, 401, 'AccessDeniedError', 'Access is denied');
    letHappen(c.req.path, concept, shopper);
    return of((own) => answer(own, shopper, c))(c);
  };
};

/** For one entry. They go by their place, which changes when one before them is removed. */
const ofEntry = (answer: (cart: Cart, entry: Entry, c: OfCart) => Response | Promise<Response>) =>
  of((cart, c) => {
    const entry = cart.entries[Number(c.req.param('entry'))];
    return entry ? answer(cart, entry, c) : refusal(c, 400, 'CartEntryError', 'Entry not found');
  });

const done = (c: OfCart) => c.body(null, 200);

/** Undefined for what is no number of pieces. */
const piecesIn = (text = '') => (/^\d+$/.test(text) ? Number(text) : undefined);

function add(cart: Cart, c: OfCart, receiver?: Receiver) {
  const { code = '', qty = '1' } = c.req.query();
  const quantity = piecesIn(qty);
  if (!quantity) return refusal(c, 400, 'ValidationError', 'Invalid quantity');
  const problem = change(cart, code, quantity, receiver);
  const isMembership = findProduct(code)?.special.isMembership;
  if (isMembership && problem === 'limit') {
    return refusal(c, 400, 'CommerceCartModificationError', 'subscription.pdp.threshold.breach');
  }
  if (problem) return refuse(c, problem);
  const entries = cart.entries.map((entry) => ({ productCode: entry.code, quantity: entry.quantity }));
  return c.json<AddToBasketAnswer>({
    statusCode: 'success',
    productsQuantity: { entries },
    ...(isMembership && { membershipBenefit: true }),
  });
}

async function buyGiftCard(cart: Cart, c: OfCart) {
  const { receiverName, receiverEmail, receiverMobileNo, receiverMessage } =
    await c.req.json<Record<string, string | undefined>>();
  if (!receiverName || !receiverEmail) return refusal(c, 400, 'ValidationError', 'Whom is it for?');
  return add(cart, c, {
    name: receiverName,
    email: receiverEmail,
    mobile: receiverMobileNo ?? '',
    message: receiverMessage ?? '',
  });
}

async function update(cart: Cart, entry: Entry, c: OfCart) {
  const form = new URLSearchParams(await c.req.text());
  const quantity = piecesIn(form.get('qty') ?? '');
  if (quantity === undefined) return refusal(c, 400, 'ValidationError', 'Invalid quantity');
  if (form.get('code') !== entry.code) return refuse(c, 'unknown');
  const problem = setQuantity(cart, entry, quantity);
  return problem ? refuse(c, problem) : done(c);
}

function takeOut(cart: Cart, entry: Entry, c: OfCart) {
  cart.entries.splice(cart.entries.indexOf(entry), 1);
  return done(c);
}

function moveToWishlist(cart: Cart, entry: Entry, c: OfCart) {
  const { shopper } = c.var;
  const code = c.req.query('productCode') ?? '';
  if (!shopper) return refusal(c, 401, 'AccessDeniedError', 'Access is denied');
  if (findProduct(code) !== findProduct(entry.code)) return refuse(c, 'unknown');
  addFavourite(shopper, code);
  return takeOut(cart, entry, c);
}

function whatGoesWith(cart: Cart, c: OfCart) {
  const product = findProduct(c.req.param('product') ?? '');
  return product ? c.json(references(product, cart)) : refuse(c, 'unknown');
}

export const carts = new Hono<Asked>()
  .use(onlyOwn)
  .post('/', (c) => {
    const { concept, shopper } = c.var;
    const guid = c.req.query('toMergeCartGuid');
    const guestCart = guid && findCart(concept, { guid });
    if (guid && !guestCart) return noCart(c);
    const cart = findCart(concept, { owner: shopper }) ?? makeCart(concept, shopper);
    if (!guestCart) return c.json<CartInfo>({ code: cart.code, guid: cart.guid });
    mergeCarts(guestCart, cart);
    return c.json<CartAnswer>(cartRecord(cart));
  })
  .get(
    '/:id',
    of((cart, c) => c.json<CartAnswer>(cartRecord(cart, c.req.query('pincode')))),
  )
  .get(
    '/:id/entry-count',
    lookAt(({ code, guid, entries }, c) =>
      c.json<CartSummary>({ code, guid, totalUnitCount: unitsIn(entries) }),
    ),
  )
  .get('/:id/preBasketPage/product/:product', lookAt(whatGoesWith))
  .post(
    '/:id/entries',
    of((cart, c) => add(cart, c)),
  )
  .post('/:id/giftcard/entries', of(buyGiftCard))
  .patch('/:id/entries/:entry', ofEntry(update))
  .delete('/:id/entries/:entry', ofEntry(takeOut))
  .delete('/:id/entries/:entry/moveToWishlist', ofEntry(moveToWishlist))
  .get('/:id/shippingDetails', atCheckout(shippingDetails))
  .post('/:id/changeDeliveryMode', of(changeDeliveryMode))
  .get('/:id/region/areas/slots', of(slots))
  .post('/:id/billingDetails', atCheckout(billingDetails))
  .post('/:id/addClickCollect', atCheckout(addClickCollect))
  .post('/:id/changePayMode', of(changePayMode))
  .post('/:id/selectWallet', atCheckout(selectWallet))
  .post('/:id/gift-card/apply', of(addGiftCard))
  .post('/:id/gift-card/remove', of(removeGiftCard))
  .post('/:id/checkBnplMerchantEligibility', atCheckout(payLaterCompanies))
  .post('/:id/vouchers', of(apply))
  .delete('/:id/vouchers/:voucher', of(remove));
