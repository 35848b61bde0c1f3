/** The shopper's address book. */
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

export async function save(c: Own) {
  const form = new URLSearchParams(await c.req.text());
  const text = (name: string) => form.get(name) ?? '';
  const address = saveAddress(c.var.shopper, {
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
  return c.json<SavedAddress>(addressRecords(c.var.shopper, address.postalCode)[0] ?? address, 201);
}
