/** How many of a product the shopper may have, and how many other rows hold of it. */
import type { CartItem, FormattedCartEntry } from './cartItems';

/** More than this is not offered, whatever is in stock. */
const MAX_SELECTABLE_QUANTITY = 10;

type StockedItem = Pick<CartItem, 'threshold' | 'stockLevel' | 'quantity'> & Partial<Pick<CartItem, 'error'>>;

/** The largest quantity to choose from. What the basket holds already is no longer in stock. */
export const getSelectableQuantities = (
  { threshold = 0, stockLevel, quantity, error }: StockedItem,
  others = 0,
) => {
  // Of what is low in stock, the services count all that there is.
  const left =
    error?.statusId === 'LOW_STOCK' && stockLevel > 0 ? stockLevel - others : stockLevel + quantity;
  const most = Math.min(left, threshold - others, MAX_SELECTABLE_QUANTITY);
  // A row that they object to can be made smaller, whatever they count.
  return error ? Math.max(1, Math.min(most, quantity - 1)) : most;
};

type Row = Pick<CartItem, 'cartEntryIndex' | 'entryNumber' | 'quantity'>;

/** The services may keep as one entry what a promotion shows in several rows. */
export const getUnitsInOtherRows = (entries: readonly FormattedCartEntry[], row: Omit<Row, 'quantity'>) =>
  entries
    .filter(({ cartEntryIndex }) => cartEntryIndex !== row.cartEntryIndex)
    .flatMap((entry) => (entry.isCombo ? entry.entries : entry))
    .filter(({ entryNumber }) => entryNumber === row.entryNumber)
    .reduce((sum, { quantity }) => sum + quantity, 0);

/** How to take out one row: the whole entry, or only down to what other rows hold of it. */
export function getRemoveItemEntryDetails(entries: readonly FormattedCartEntry[], row: Row) {
  const { entryNumber, quantity } = row;
  const others = getUnitsInOtherRows(entries, row);
  return others
    ? { methodType: 'PATCH' as const, entryNumber, qty: others }
    : { methodType: 'DELETE' as const, entryNumber, qty: quantity };
}

/** What the entry must hold for the row to have the new quantity. */
export const getTotalItemQuantitiesForUpdate = (
  entries: readonly FormattedCartEntry[],
  row: Omit<Row, 'quantity'>,
  newQuantity: number,
) => newQuantity + getUnitsInOtherRows(entries, row);
