/** Requests that show or change a cart in a store. */
import type { CartResponse } from '@/features/basket/state/cartResponse';
import type { CartInfo, CartSummary } from '@/features/basket/state/headerCart';
import { changeQuantityBy, countPieces, createLines, setQuantity } from '../../../business/basket';
import { applyVoucher, removeVoucher } from '../../../business/vouchers';
import { findProduct } from '../../../catalogue';
import type { Cart } from '../../../sandboxData';
import { sendError, sendProductError } from '../http';
import type { StoreCartHandler, StoreContext } from './storeCart';
import { toStoreCartRecord } from './storeCartRecord';

export const sendCart: StoreCartHandler = (cart, c) => c.json<CartResponse>(toStoreCartRecord(cart));

export const sendItemCount: StoreCartHandler = ({ code, guid, entries }, c) =>
  c.json<CartSummary>({ code, guid, totalUnitCount: countPieces(entries) });

interface ItemRequest {
  itemID: string;
}

export const addItem: StoreCartHandler = async (cart, c) => {
  const { itemID } = await c.req.json<ItemRequest>();
  const problem = changeQuantityBy(cart, itemID, 1);
  return problem ? sendProductError(c, problem) : c.json<CartInfo>({ code: cart.code, guid: cart.guid });
};

export const addCarryBags: StoreCartHandler = async (cart, c) => {
  const { items } = await c.req.json<{ items: (ItemRequest & { quantity: number })[] }>();
  const areCarryBags = items.every(({ itemID }) => findProduct(itemID)?.special.isCarryBag);
  if (!areCarryBags) return c.json({ success: false });
  for (const { itemID, quantity } of items) changeQuantityBy(cart, itemID, quantity);
  return c.json({ success: true });
};

function updateEntry(cart: Cart, c: StoreContext, entryNumber: number, quantity: number) {
  const entry = cart.entries[entryNumber];
  const isValidQuantity = quantity >= 0;
  if (!entry || !isValidQuantity) return sendError(c, 400, 'CartEntryError', 'Entry not found');
  const problem = setQuantity(cart, entry, quantity);
  return problem ? sendProductError(c, problem) : sendCart(cart, c);
}

export const updateQuantity: StoreCartHandler = async (cart, c) => {
  const { entryNumber, quantity } = await c.req.json<{ entryNumber: number; quantity: number }>();
  return updateEntry(cart, c, entryNumber, quantity);
};

/**
 * Changes a quantity in a guest's cart. A guest's request has the entry's index and the quantity in its URL, but a
 * signed-in shopper's request has them in its body.
 */
export const updateGuestQuantity: StoreCartHandler = (cart, c) =>
  updateEntry(cart, c, Number(c.req.param('entry')), Number(c.req.query('quantity')));

export const applyCoupon: StoreCartHandler = (cart, c) => {
  const error = applyVoucher(cart, c.req.query('couponCode') ?? '', createLines(cart.entries, cart.owner));
  return error ? sendError(c, 400, 'VoucherOperationError', error) : sendCart(cart, c);
};

export const removeCoupon: StoreCartHandler = (cart, c) => {
  removeVoucher(cart, c.req.query('couponCode') ?? '');
  return sendCart(cart, c);
};
