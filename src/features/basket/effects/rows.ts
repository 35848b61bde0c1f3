/** Steps that change what the cart holds of one product. Each may be repeated: none is done twice. */
import { call, type SagaGenerator, select } from 'typed-redux-saga';
import { GUEST_USER } from '@/config/appConstants';
import { listOf } from '@/services/records';
import { askAsShopper, currentShopper } from '@/services/session/shopper';
import { addBasketApi } from '../api/addToBasket';
import { removeBasketItemApi, updateBasketItemQtyApi } from '../api/entries';
import { getCartEntries } from '../state/cart';
import type { CartAnswer, CartAnswerEntry } from '../state/cartAnswer';
import type { CartItem, FormattedCartEntry } from '../state/cartItems';
import { getTotalItemQuantitiesForUpdate } from '../state/quantities';
import { ownCart } from './ownCart';
import { readCart, storedPincode } from './refresh';
import type { Step } from './steps';

export const itemsIn = (rows: readonly FormattedCartEntry[]): CartItem[] =>
  rows.flatMap((row) => (row.isCombo ? row.entries : [row]));

export const entriesIn = (entries: CartAnswer['entries']): CartAnswerEntry[] =>
  listOf(entries).flatMap((entry) => (entry.multiProductPromotion ? listOf(entry.entries) : [entry]));

const unitsOf = (rows: readonly { quantity?: number }[]) =>
  rows.reduce((sum, { quantity = 0 }) => sum + quantity, 0);

/** What the basket on the screen holds of a product. */
function* shownRows(code: string): SagaGenerator<CartItem[]> {
  return itemsIn(yield* select(getCartEntries)).filter((item) => item.code === code);
}

/** What the services hold of it by now. */
export function* heldRows(code: string): SagaGenerator<CartAnswerEntry[]> {
  return entriesIn((yield* readCart()).entries).filter(({ product }) => product?.code === code);
}

export function* heldUnits(code: string): SagaGenerator<number> {
  return unitsOf(yield* heldRows(code));
}

/**
 * Sets how many of a row the shopper wants; 0 takes it out. Entries go by their place, which an earlier attempt without
 * an answer may have changed: then the product says which is meant.
 */
export function setQuantity(item: CartItem, quantity: number): Step {
  let shown: CartItem[] | undefined;
  /** One gift card may be there for several people. */
  const isMeant = ({ receiverEmail = '' }: { receiverEmail?: string }) =>
    receiverEmail === item.receiverEmail;
  return function* () {
    const held = shown && (yield* heldRows(item.code)).filter(isMeant);
    shown ??= (yield* shownRows(item.code)).filter(isMeant);
    if (held && held.length < new Set(shown.map(({ entryNumber }) => entryNumber)).size) return;
    // The basket may have been read again since the shopper tapped.
    const row = shown.find(({ key }) => key === item.key) ?? shown[0];
    if (!row) return;
    const rows = held ?? shown;
    const entryNumber = (rows.find((one) => one.entryNumber === row.entryNumber) ?? rows[0])?.entryNumber;
    if (entryNumber === undefined || entryNumber === null) return;
    const entry = { entryNumber, isGiftCard: item.isGiftCard };
    const qty = getTotalItemQuantitiesForUpdate(yield* select(getCartEntries), row, quantity);
    if (qty > 0) yield* askAsShopper(updateBasketItemQtyApi, { ...entry, code: item.code, qty });
    else yield* askAsShopper(removeBasketItemApi, entry);
  };
}

/** What brings an item back. */
export const itemToUndo = ({ code, colorVariantCode, name, images, quantity, isGiftCard }: CartItem) => ({
  code,
  colorVariantCode,
  name,
  image: images.carousel ?? '',
  quantity,
  isGiftCard,
});

interface Item {
  /** The chosen colour, where the product comes in several. */
  id: string;
  code: string;
  qty: number;
}

/** Puts a product in. After an attempt without an answer, the cart tells whether it is there. */
export function addItem(item: Item): Step {
  let unitsBefore: number | undefined;
  return function* () {
    if (unitsBefore === undefined) unitsBefore = unitsOf(yield* shownRows(item.code));
    else if ((yield* heldUnits(item.code)) > unitsBefore) return;
    const shopper = yield* currentShopper();
    const { status } = shopper;
    const user = status.userType === GUEST_USER ? 'anonymous' : status.userEmail;
    const { id: cartId } = yield* ownCart(shopper, user);
    const pincode = yield* storedPincode();
    yield* call(addBasketApi, { ...item, user, cartId, pincode }, shopper);
  };
}
