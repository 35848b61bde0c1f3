/** The shopper's address book. */
import type { Context } from 'hono';
import type { SavedAddress } from '@/features/checkout/state/shipping';
import type { AddressList } from '@/features/location/state/addresses';
import { saveAddress, selectedAddress } from '../../business/addresses';
import type { Shopper } from '../../shoppers';
import { findCart } from '../../world';
import { type SignedInContext, sendError } from './http';

export function toAddressRecords(shopper: Shopper, pincode?: string): SavedAddress[] {
  const selected = selectedAddress(shopper, pincode);
  return shopper.addresses.map((address) => ({
    ...address,
    country: { isocode: 'IN' },
    isSelected: address === selected,
  }));
}

export function listAddresses(c: SignedInContext) {
  const { concept, shopper } = c.var;
  const cart = findCart(concept, { owner: shopper });
  return c.json<AddressList>({ addresses: toAddressRecords(shopper, cart?.pincode) });
}

/** The web shop saves into the same book, with another status. */
export function saveAddressForm(c: Context, shopper: Shopper, form: URLSearchParams, status: 200 | 201) {
  const text = (name: string) => form.get(name) ?? '';
  const address = saveAddress(shopper, {
    firstName: text('firstName'),
    lastName: text('lastName'),
    cellphone: text('cellphone'),
    line1: text('line1'),
    line2: text('line2'),
    landmark: text('landmark'),
    town: text('town'),
    postalCode: text('postalCode'),
    defaultAddress: text('defaultAddress') === 'true',
  });
  if (!address) return sendError(c, 400, 'ValidationError', 'The address is incomplete, or not served');
  return c.json<SavedAddress>(toAddressRecords(shopper, address.postalCode)[0] ?? address, status);
}

export const addAddress = async (c: SignedInContext) =>
  saveAddressForm(c, c.var.shopper, new URLSearchParams(await c.req.text()), 201);
