/** Calculates when orders arrive and how long shoppers can return them, and finds the shops' stores. */
import type { ConceptKey } from '@/config/settings';
import type { PRODUCT_KINDS } from '../catalogue/kinds';
import { isRegularProduct, type Product } from '../catalogue/products';
import { type Cart, sandboxData } from '../sandboxData';
import { shops } from '../shops';
import { createLines, type Line } from './basket';
import { CITIES, type City, findServedCity, isLargeCity } from './cities';
import { getTotalStock } from './stock';

const DAY_MS = 86_400_000;

/**
 * Formats the date that is a number of days from today, or that many days ago if the number is negative. Uses India's
 * time zone, because the sandbox may run in another one.
 */
export const formatDateFromToday = (days: number, format: Intl.DateTimeFormatOptions, locale = 'en-IN') =>
  new Date(Date.now() + days * DAY_MS).toLocaleDateString(locale, { ...format, timeZone: 'Asia/Kolkata' });

/** Returns how many days it takes to deliver a product. Without a product, returns the time for a parcel. */
function getDeliveryDays(pincode: string, product?: Product) {
  const { vanDelivery } = product?.special ?? {};
  if (vanDelivery === 'made to order') return 28;
  if (vanDelivery) return isLargeCity(pincode) ? 6 : 10;
  return isLargeCity(pincode) ? 2 : 5;
}

/** Estimates when a product arrives, and whether the courier can exchange its size at the door. */
export function estimateDelivery(pincode: string, product?: Product) {
  const days = getDeliveryDays(pincode, product);
  const date = formatDateFromToday(days, { weekday: 'short', day: 'numeric', month: 'short' });
  // Couriers exchange sizes at the door only in large cities.
  return { days, date, canExchange: isLargeCity(pincode) };
}

/** Returns a day on which the van delivers, in the two forms in which the backend and the app exchange it. */
export function createVanDay(daysFromToday: number) {
  const formatDate = (locale: string, format: Intl.DateTimeFormatOptions) =>
    formatDateFromToday(daysFromToday, { day: 'numeric', year: 'numeric', ...format }, locale);
  return {
    /** For example "Sat Jan 25 2025". */
    dateInResponse: formatDate('en-US', { weekday: 'short', month: 'short' }).replaceAll(',', ''),
    /** For example "25-1-2025". */
    dateInRequest: formatDate('en-IN', { month: 'numeric' }).replaceAll('/', '-'),
  };
}

const ORDINAL_SUFFIXES: Partial<Record<Intl.LDMLPluralRule, string>> = { one: 'st', two: 'nd', few: 'rd' };
const ordinalRules = new Intl.PluralRules('en', { type: 'ordinal' });

/** Formats a date such as "25-1-2025" as "25th January 2025". */
export function formatLongDate(numericDate: string) {
  const [day = 1, month = 1, year = 0] = numericDate.split('-').map(Number);
  const monthName = new Date(year, month - 1).toLocaleDateString('en-IN', { month: 'long' });
  return `${day}${ORDINAL_SUFFIXES[ordinalRules.select(day)] ?? 'th'} ${monthName} ${year}`;
}

/**
 * Returns the next seven days on which the shop's own van can deliver. Returns undefined if no product needs the van,
 * and an empty list if no shop delivers to the pincode.
 */
export function getAvailableVanDays(lines: readonly Line[], pincode = '') {
  const vanLines = lines.filter(({ product }) => product.special.vanDelivery);
  if (!vanLines.length) return undefined;
  if (!findServedCity(pincode)) return [];
  // The van brings all products together, so the one that takes longest determines the first day.
  const daysUntilFirstDelivery = Math.max(
    ...vanLines.map(({ product }) => getDeliveryDays(pincode, product)),
  );
  const thirtyDaysFromFirstDelivery = Array.from({ length: 30 }, (_, index) =>
    createVanDay(daysUntilFirstDelivery + index),
  );
  return thirtyDaysFromFirstDelivery
    .filter(({ dateInRequest }) => !sandboxData.bookedVanDays.has(dateInRequest))
    .slice(0, 7);
}

/** Checks whether the van can still deliver on the chosen day. Returns true if the cart doesn't need the van. */
export function isVanSlotAvailable({ entries, pincode, slot }: Cart) {
  const vanDays = getAvailableVanDays(createLines(entries), pincode);
  const needsVan = vanDays !== undefined;
  return !needsVan || vanDays.some(({ dateInRequest }) => dateInRequest === slot?.date);
}

interface ReturnPeriods {
  /** Number of days in which the shopper can return the product. 0 if they can't. */
  returnDays: number;
  /** Number of days in which the shopper can exchange the size. 0 if they can't. */
  exchangeDays: number;
}

const EXCHANGEABLE_KINDS: readonly (keyof typeof PRODUCT_KINDS)[] = [
  'clothes',
  'menswear',
  'trousers',
  'outerwear',
  'shoes',
  'kidswear',
  'babywear',
  'kidsShoes',
];

/** Returns how long the shopper can return a product or exchange its size. */
export function getReturnPeriods({ kind, special }: Product): ReturnPeriods {
  if (!isRegularProduct({ special }) || kind === 'beauty' || kind === 'underwear')
    return { returnDays: 0, exchangeDays: 0 };
  if (special.vanDelivery) return { returnDays: special.vanDelivery === 'in stock' ? 7 : 0, exchangeDays: 0 };
  return { returnDays: 15, exchangeDays: EXCHANGEABLE_KINDS.includes(kind) ? 15 : 0 };
}

/** Checks whether a shop offers pickup in its stores. Shops that sell furniture don't. */
export const offersStorePickup = (concept: ConceptKey) => concept === 'auralis' || concept === 'torvo';

const STREETS = ['MG Road', 'Station Road', 'Ring Road', 'Lake View Road', 'Nehru Marg'] as const;
/** Maximum distance of a store that counts as nearby. */
const NEARBY_KM = 60;
/** Length of one degree of latitude. */
export const KM_PER_DEGREE = 111;

/** Returns the approximate distance between two cities, in a straight line. */
const getCityDistanceKm = ([, , latitude, longitude]: City, [, , toLatitude, toLongitude]: City) => {
  const northKm = (toLatitude - latitude) * KM_PER_DEGREE;
  const eastKm = (toLongitude - longitude) * KM_PER_DEGREE * Math.cos((latitude * Math.PI) / 180);
  return Math.round(Math.hypot(northKm, eastKm));
};

/** Returns the malls with a store: two in each large city, and one in every third other city. */
function getMallsIn([pincode]: City, cityIndex: number) {
  if (isLargeCity(pincode)) return ['Central Mall', 'Garden Plaza'];
  return cityIndex % 3 === 0 ? ['City Centre'] : [];
}

/** Returns all stores of a shop. The sandbox invents them from the list of cities, so they are always the same. */
export const getAllStores = (concept: ConceptKey) =>
  CITIES.flatMap((city, cityIndex) => {
    const [pincode, cityName, latitude, longitude] = city;
    return getMallsIn(city, cityIndex).map((mall, mallIndex) => {
      const name = `${shops[concept].name}, ${mall}`;
      const street = STREETS[(cityIndex + mallIndex) % STREETS.length];
      return {
        city,
        code: `${concept}-${pincode}-${mallIndex + 1}`,
        name,
        address: `${name}, ${street}, ${cityName} ${pincode}`,
        hours: mallIndex ? '11:00 AM to 10:00 PM' : '10:00 AM to 9:30 PM',
        /** Distance from the city centre in kilometres. */
        kmFromCentre: mallIndex * 7 + 2,
        latitude: Number((latitude + mallIndex * 0.05).toFixed(2)),
        longitude: Number((longitude + mallIndex * 0.04).toFixed(2)),
      };
    });
  });

/** Returns all stores of a shop with their distance from a city in kilometres, nearest first. */
export const getStoresByDistance = (city: City, concept: ConceptKey) =>
  getAllStores(concept)
    .map((store) => ({ ...store, distance: getCityDistanceKm(city, store.city) + store.kmFromCentre }))
    .sort((one, other) => one.distance - other.distance);

/**
 * Returns up to eight stores that have a product, nearest first. Returns undefined if the shops don't deliver to the
 * pincode.
 */
export function findStoresWithProduct(
  product: Product,
  { pincode, isNearbyOnly }: { pincode: string; isNearbyOnly: boolean },
) {
  const city = findServedCity(pincode);
  if (!city) return undefined;
  if (!getTotalStock(product)) return [];
  return getStoresByDistance(city, product.concept)
    .filter(({ distance }) => !isNearbyOnly || distance <= NEARBY_KM)
    .slice(0, 8);
}
