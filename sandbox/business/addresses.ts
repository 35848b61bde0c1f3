/** The shopper's address book. */
import type { Address, Shopper } from '../shoppers';
import { moment } from '../world';
import { servedCityOf, stateOf } from './places';

/** Where an order would go: to the place that the shopper browses for, if they have an address there. */
export const selectedAddress = ({ addresses }: Shopper, pincode?: string) =>
  addresses.find(({ postalCode }) => postalCode === pincode) ??
  addresses.find(({ defaultAddress }) => defaultAddress) ??
  addresses[0];

function moveToFront(shopper: Shopper, address: Address) {
  shopper.addresses = [address, ...shopper.addresses.filter(({ id }) => id !== address.id)];
  return address;
}

export function chooseAddress(shopper: Shopper, id: string) {
  const address = shopper.addresses.find((one) => one.id === id);
  return address && moveToFront(shopper, address);
}

type AddressForm = Omit<Address, 'id' | 'region'>;

/** Undefined for one that says too little, or lies where no shop delivers. */
export function saveAddress(shopper: Shopper, written: AddressForm) {
  const { firstName, cellphone, postalCode, line1, town } = written;
  const city = servedCityOf(postalCode);
  if (!city || !firstName || !cellphone || !line1 || !town) return undefined;
  const defaultAddress = written.defaultAddress || !shopper.addresses.length;
  if (defaultAddress) for (const address of shopper.addresses) address.defaultAddress = false;
  return moveToFront(shopper, { ...written, defaultAddress, id: String(moment()), region: stateOf(city) });
}
