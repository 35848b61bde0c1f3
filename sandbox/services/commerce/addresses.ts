/** Handles the requests for the shopper's address book. */
import type { Context } from 'hono';
import type { SavedAddress } from '@/features/checkout/state/shipping';
import type { AddressList } from '@/features/location/state/addresses';
import { addAddress, getSelectedAddress } from '../../business/addresses';
import { findCart } from '../../sandboxData';
import type { Shopper } from '../../shoppers';
import { type SignedInContext, sendError } from './http';

/**
 * Converts the shopper's addresses to the backend's records. `isSelected` marks the address to which an order with this
 * pincode would go.
 */
export function toAddressRecords(shopper: Shopper, pincode?: string): SavedAddress[] {
  const selected = getSelectedAddress(shopper, pincode);
  return shopper.addresses.map((address) => ({
    ...address,
    country: { isocode: 'IN' },
    isSelected: address === selected,
  }));
}

export function sendAddresses(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const cart = findCart(concept, { owner: shopper });
  return c.json<AddressList>({ addresses: toAddressRecords(shopper, cart?.pincode) });
}

/**
 * Adds the address in a form to the address book, and sends it back. As the response's `status`, the app expects 201,
 * but the web shop's form expects 200.
 */
export function addAndSendAddress(c: Context, shopper: Shopper, form: URLSearchParams, status: 200 | 201) {
  const getText = (name: string) => form.get(name) ?? '';
  const address = addAddress(shopper, {
    firstName: getText('firstName'),
    lastName: getText('lastName'),
    cellphone: getText('cellphone'),
    line1: getText('line1'),
    line2: getText('line2'),
    landmark: getText('landmark'),
    town: getText('town'),
    postalCode: getText('postalCode'),
    defaultAddress: getText('defaultAddress') === 'true',
  });
  if (!address) return sendError(c, 400, 'ValidationError', 'The address is incomplete, or not served');
  // The new address is the first one in the address book.
  const [firstRecord = address] = toAddressRecords(shopper, address.postalCode);
  return c.json<SavedAddress>(firstRecord, status);
}

export const addAddressFromApp = async (c: SignedInContext) =>
  addAndSendAddress(c, c.var.shopper, new URLSearchParams(await c.req.text()), 201);
