/** Reads and changes the shopper's address book. */
import { getUniqueTimestamp } from '../sandboxData';
import type { Address, Shopper } from '../shoppers';
import { findServedCity, getIndianState } from './cities';

/**
 * Returns the address to which an order would go: the one with the shopper's current pincode, or else the default
 * address.
 */
export const getSelectedAddress = ({ addresses }: Shopper, pincode?: string) =>
  addresses.find(({ postalCode }) => postalCode === pincode) ??
  addresses.find(({ defaultAddress }) => defaultAddress) ??
  addresses[0];

/** Puts a new or existing address first in the list, because the list begins with the address that was used last. */
function moveAddressToFront(shopper: Shopper, address: Address) {
  shopper.addresses = [address, ...shopper.addresses.filter(({ id }) => id !== address.id)];
  return address;
}

/** Makes a saved address the one that was used last. Returns undefined if the shopper has no address with this ID. */
export function selectAddress(shopper: Shopper, id: string) {
  const address = shopper.addresses.find((savedAddress) => savedAddress.id === id);
  return address && moveAddressToFront(shopper, address);
}

type AddressForm = Omit<Address, 'id' | 'region'>;

/** Adds a new address to the address book. Returns undefined if it is incomplete or no shop delivers there. */
export function addAddress(shopper: Shopper, form: AddressForm) {
  const { firstName, cellphone, postalCode, line1, town } = form;
  const city = findServedCity(postalCode);
  const isComplete = firstName && cellphone && line1 && town;
  if (!city || !isComplete) return undefined;
  const isDefault = form.defaultAddress || !shopper.addresses.length;
  if (isDefault) for (const address of shopper.addresses) address.defaultAddress = false;
  return moveAddressToFront(shopper, {
    ...form,
    defaultAddress: isDefault,
    id: String(getUniqueTimestamp()),
    region: getIndianState(city),
  });
}
