/** The shopper's address book. */
import type { Context } from 'hono';
import type { SavedAddress } from '@/features/checkout/state/shipping';
import type { AddressList } from '@/features/location/state/addresses';
import { saveAddress, selectedAddress } from '../../business/addresses';
import type { Shopper } from '../../shoppers';
import { findCart } from '../../world';
import { type Own, refusal } from './answers';

export function addressRecords(shopper: Shopper, pincode?: string): SavedAddress[] {
  const selected = selectedAddress(shopper, pincode);
  return shopper.addresses.map((address) => ({
    ...address,
    country: { isocode: 'IN' },
    isSelected: address === selected,
  }));
}

export function list(c: Own) {
  const { concept, shopper } = c.var;
  const cart = findCart(concept, { owner: shopper });
  return c.json<AddressList>({ addresses: addressRecords(shopper, cart?.pincode) });
}

/** The web shop saves into the same book, with another status. */
export function saveForm(c: Context, shopper: Shopper, form: URLSearchParams, status: 200 | 201) {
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
  if (!address) return refusal(c, 400, 'ValidationError', 'The address is incomplete, or not served');
  return c.json<SavedAddress>(addressRecords(shopper, address.postalCode)[0] ?? address, status);
}

export const save = async (c: Own) =>
  saveForm(c, c.var.shopper, new URLSearchParams(await c.req.text()), 201);
