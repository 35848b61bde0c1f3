/** Converts an order to the record that the confirmation page shows. */
import type { ConfirmedOrderEntry, ConfirmedOrderRecord } from '@/features/payment/state/orderConfirmation';
import { settings } from '../../../../settings/sandbox';
import { createLines } from '../../../business/basket';
import { formatLongDate, getAllStores } from '../../../business/delivery';
import { calculateOrderTotals } from '../../../business/orders';
import { getEarnedPoints } from '../../../business/prices';
import { evaluateVouchers } from '../../../business/vouchers';
import type { Order, Shopper } from '../../../shoppers';
import { shops } from '../../../shops';
import { toEntryRecords } from '../carts/cartRecord';

const toPrice = (value: number) => ({ value, currencyIso: 'INR' });

/** Returns the store where the shopper collects the order, or undefined if the order is delivered to an address. */
function getCollectionStore({
  isCollected,
  pickupStoreCode,
  concept,
}: Order): ConfirmedOrderEntry['deliveryPointOfService'] {
  const store = isCollected && getAllStores(concept).find(({ code }) => code === pickupStoreCode);
  if (!store) return undefined;
  const { code, name, address, city, hours, latitude, longitude } = store;
  const [pincode] = city;
  return {
    name: code,
    displayName: name,
    address: {
      formattedAddress: address,
      postalCode: pincode,
      phone: settings.contacts[concept].careNumber,
    },
    workingHours: hours,
    geoPoint: { latitude, longitude },
  };
}

/**
 * Returns the person who gets the order, with their contact details. This is the person who collects it in a store, or
 * the shopper at the delivery address.
 */
function getOrderRecipient(
  { isCollected, address, collector }: Order,
  { firstName, lastName, uid }: Shopper,
) {
  if (isCollected && collector) {
    const { customerName, mobileNumber, email } = collector;
    return { firstName: customerName, cellphone: mobileNumber, email };
  }
  return { firstName, lastName, ...address, email: uid };
}

export function toOrderRecord(order: Order, shopper: Shopper): ConfirmedOrderRecord {
  const { code, concept, entries, buyer, pincode, slot, isCollected = false } = order;
  const lines = createLines(entries, buyer);
  const vouchers = evaluateVouchers(order.voucherCodes, lines, buyer);
  const { total, parcelCharge = 0, vanCharge = 0 } = calculateOrderTotals(order);
  const deliveryPointOfService = getCollectionStore(order);
  const entryRecords = toEntryRecords(lines, { shopper, vouchers, pincode });
  return {
    zelvoConfirmedDeliverySlot: slot && [
      {
        value: {
          deliverySlotdate: formatLongDate(slot.date),
          deliverySlotStartTime: slot.startTime,
          deliverySlotEndTime: slot.endTime,
        },
      },
    ],
    order: {
      code,
      clickCollect: isCollected,
      deliveryAddress: getOrderRecipient(order, shopper),
      entries: entryRecords.map((entry) => ({ ...entry, deliveryPointOfService })),
      appliedVouchers: vouchers.map(({ code: voucherCode, value }) => ({ voucherCode, value })),
      totalPrice: toPrice(total),
      totalTax: toPrice(0),
      deliveryCost: toPrice(parcelCharge + vanCharge),
      totalItems: entryRecords.length,
      store: shops[concept].name,
      loyaltyInfo: { totalAvailablePoints: shopper.loyalty.points },
      loyaltyMemberData: { memberLinkingStatus: shopper.loyalty.cardNumber && 'LINKED' },
      totalLoyaltyPoints: getEarnedPoints(total),
    },
  };
}
