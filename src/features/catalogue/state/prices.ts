/** Calculates what the shopper pays for a product, and the lowest price that they can get with an offer. */
import { createSelector } from 'reselect';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import { getLandingPageData } from '@/features/loyalty/state/landingPage';
import { programmeName } from '@/features/loyalty/state/programmeNames';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';

/** Prices in rupees. A price that is missing or 0 isn't offered. */
export interface ProductPrices {
  price?: number;
  /** Price before the discount. */
  wasPrice?: number;
  employeePrice?: number;
  membershipPrice?: number;
  /** Lowest price with an offer for everyone. */
  bestPrice?: number;
  /** Lowest price with an offer for employees. */
  employeeBestPrice?: number;
  /** Lowest price with an offer for members. */
  membershipBestPrice?: number;
}

/** Whether the shopper belongs to the groups that have their own prices. */
export interface PriceGroups {
  isEmployee: boolean;
  /** Whether the shopper pays membership prices. */
  isInMemberSegment: boolean;
  /** Whether the shopper subscribes to the shop's membership programme. Only subscribers get its offers. */
  isSubscribed: boolean;
}

export const getPriceGroups = createSelector(
  (state: RootState) => getUserInfo(state).isEmployee ?? false,
  (state: RootState) => getGeoUserSegmentData(state).includes('MEMBERSHIP'),
  (state: RootState) => getLandingPageData(state).isLoyal ?? false,
  (isEmployee, isInMemberSegment, isSubscribed): PriceGroups => ({
    isEmployee,
    isInMemberSegment,
    isSubscribed,
  }),
);

const NOT_OFFERED = Number.POSITIVE_INFINITY;
/** Returns infinity instead of a price that the shopper can't get, so that `Math.min` ignores it. */
const getPriceOrInfinity = (price: number | undefined, isAvailable = true) =>
  isAvailable && price && price > 0 ? price : NOT_OFFERED;

export const MEMBER_BEST_PRICE_LABEL = programmeName ? `${programmeName} best price` : 'Best price';

interface BestPriceConditions {
  buysAsMember: boolean;
  buysAsEmployee: boolean;
  /** Whether there is a best price for members or employees that the shopper can get. */
  hasGroupBestPrice: boolean;
}

/**
 * Checks whether the shopper can get the best price for everyone. Members and employees only get it if there is also a
 * best price for their group. Employees who are members never get it.
 */
function canGetGeneralBestPrice({ buysAsMember, buysAsEmployee, hasGroupBestPrice }: BestPriceConditions) {
  if (buysAsMember && buysAsEmployee) return false;
  if (buysAsMember || buysAsEmployee) return hasGroupBestPrice;
  return true;
}

/**
 * Returns the lowest price that the shopper can get with an offer, and its label. The price is infinite if there is no
 * offer for the shopper.
 */
function getBestPriceDetails(
  product: ProductPrices,
  { isEmployee, isSubscribed }: PriceGroups,
  priceToShow: number,
) {
  const { membershipPrice = 0, employeePrice = 0 } = product;
  const buysAsMember = isSubscribed && membershipPrice > 0;
  const buysAsEmployee = isEmployee && employeePrice > 0;
  const memberBestPrice = getPriceOrInfinity(product.membershipBestPrice, buysAsMember);
  const employeeBestPrice = getPriceOrInfinity(product.employeeBestPrice, buysAsEmployee);

  const hasGroupBestPrice = Math.min(memberBestPrice, employeeBestPrice) < NOT_OFFERED;
  const generalBestPrice = getPriceOrInfinity(
    product.bestPrice,
    canGetGeneralBestPrice({ buysAsMember, buysAsEmployee, hasGroupBestPrice }),
  );

  const otherBestPrice = Math.min(employeeBestPrice, generalBestPrice);
  // If both best prices are equal, the one for members counts, unless the shopper pays less than `membershipPrice`.
  const isMemberOffer =
    memberBestPrice < otherBestPrice ||
    (memberBestPrice === otherBestPrice && membershipPrice <= priceToShow);
  return {
    bestPriceValue: Math.min(memberBestPrice, otherBestPrice),
    bestPriceType: isMemberOffer ? MEMBER_BEST_PRICE_LABEL : 'Best price',
  };
}

/**
 * Returns the prices to show for a product: what the shopper pays, the previous price if it was higher, and the best
 * price if an offer can make the product cheaper.
 */
export function getShopperPrices(product: ProductPrices, groups: PriceGroups) {
  const { price = 0, wasPrice = 0 } = product;
  const priceToShow = Math.min(
    price,
    getPriceOrInfinity(product.membershipPrice, groups.isInMemberSegment),
    getPriceOrInfinity(product.employeePrice, groups.isEmployee),
  );
  const bestPrice = getBestPriceDetails(product, groups, priceToShow);
  // Shoppers in the member segment without a subscription pay membership prices, but get no offers.
  const canUseOffers = !groups.isInMemberSegment || groups.isSubscribed;
  return {
    priceToShow,
    wasPrice: wasPrice > priceToShow ? wasPrice : undefined,
    bestPrice: canUseOffers && bestPrice.bestPriceValue < priceToShow ? bestPrice : undefined,
  };
}
