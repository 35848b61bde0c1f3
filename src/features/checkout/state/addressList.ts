/** Chooses an address from the shopper's list, and sorts the list. */
import type { SavedAddress } from './shipping';

/**
 * Selects the address for the order and moves it to the top of the list. The backend marks an address with the cart's
 * pincode (`isSelected`). If the shopper has several addresses there, the one that they selected last is used.
 */
export function getAddresslistWithSelectedAddress(addresses: readonly SavedAddress[], lastSelectedId = '') {
  const markedAddress = addresses.find(({ isSelected }) => isSelected) ?? null;
  const selected =
    addresses.find(
      ({ id, postalCode }) => id === lastSelectedId && postalCode === markedAddress?.postalCode,
    ) ?? markedAddress;
  return {
    selectedShippingAddressId: selected?.id ?? '',
    selectedShippingAddress: selected,
    shippingAddressList: selected
      ? [selected, ...addresses.filter(({ id }) => id !== selected.id)]
      : [...addresses],
  };
}

/**
 * Returns the address for the bill of a gift-card order: the default address, or one with the pincode, or the first.
 */
export function checkForDefaultAddress(addresses: readonly SavedAddress[], pincode = '') {
  const defaultAddress = addresses.findLast((address) => address.defaultAddress);
  if (defaultAddress) return defaultAddress;
  const addressAtPincode = pincode && addresses.findLast(({ postalCode }) => postalCode === pincode);
  if (addressAtPincode) return addressAtPincode;
  const [firstAddress] = addresses;
  return firstAddress && { ...firstAddress, defaultAddress: true };
}

export const shiftNewAddresstoTop = (addresses: readonly SavedAddress[], newId: string) => [
  ...addresses.filter(({ id }) => id === newId),
  ...addresses.filter(({ id }) => id !== newId),
];
