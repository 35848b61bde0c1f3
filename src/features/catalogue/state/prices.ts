/** Calculates what the shopper pays for a product, and the lowest price that they can get with an offer. */
import { createSelector } from 'reselect';
import { getUserSegments } from '@/features/location/state/userSegments';
import { programmeName } from '@/features/loyalty/state/programmeNames';
import { getShopperSummary } from '@/features/loyalty/state/shopperSummary';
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
  /** Whether the shopper pays membership prices. This may still be true after their membership has ended. */
  paysMemberPrices: boolean;
  /** Whether the shopper subscribes to the shop's membership programme. */
  hasActiveMembership: boolean;
}

export const getPriceGroups = createSelector(
  (state: RootState) => getUserInfo(state).isEmployee ?? false,
  (state: RootState) => getUserSegments(state).includes('MEMBERSHIP'),
  (state: RootState) => getShopperSummary(state).isLoyal ?? false,
  (isEmployee, paysMemberPrices, hasActiveMembership): PriceGroups => ({
    isEmployee,
    paysMemberPrices,
    hasActiveMembership,
  }),
);

/** Returns infinity instead of a price that the shopper can't get, so that `Math.min` ignores it. */
const getPriceOrInfinity = (price: number | undefined, isAvailable = true) =>
  isAvailable && price && price > 0 ? price : Number.POSITIVE_INFINITY;

export const MEMBER_BEST_PRICE_LABEL = programmeName ? `${programmeName} best price` : 'Best price';

interface BestPriceConditions {
  buysAsMember: boolean;
  buysAsEmployee: boolean;
  /** Whether there is a best price for members or employees that the shopper can get. */
  hasGroupBestPrice: boolean;
}

/**
 * Checks whether the shopper gets the best price that is meant for everyone. This follows the shop's rules: members and
 * employees only get it if there is also a best price for their group, and employees who are members never get it.
 */
function isGeneralBestPriceAllowed({ buysAsMember, buysAsEmployee, hasGroupBestPrice }: BestPriceConditions) {
  if (buysAsMember && buysAsEmployee) return false;
  if (buysAsMember || buysAsEmployee) return hasGroupBestPrice;
  return true;
}

/**
 * Returns the lowest price that the shopper can get with an offer, and its label. Returns undefined if no offer makes the
 * product cheaper.
 */
function getBestPriceDetails(
  product: ProductPrices,
  { isEmployee, hasActiveMembership }: PriceGroups,
  priceToShow: number,
) {
  const { membershipPrice = 0, employeePrice = 0 } = product;
  const buysAsMember = hasActiveMembership && membershipPrice > 0;
  const buysAsEmployee = isEmployee && employeePrice > 0;
  const memberBestPrice = getPriceOrInfinity(product.membershipBestPrice, buysAsMember);
  const employeeBestPrice = getPriceOrInfinity(product.employeeBestPrice, buysAsEmployee);

  const hasGroupBestPrice = Math.min(memberBestPrice, employeeBestPrice) < Number.POSITIVE_INFINITY;
  const generalBestPrice = getPriceOrInfinity(
    product.bestPrice,
    isGeneralBestPriceAllowed({ buysAsMember, buysAsEmployee, hasGroupBestPrice }),
  );

  const otherBestPrice = Math.min(employeeBestPrice, generalBestPrice);
  const bestPriceValue = Math.min(memberBestPrice, otherBestPrice);
  const isCheaper = bestPriceValue < priceToShow;
  if (!isCheaper) return undefined;

  // If the best price for members equals the other one, the label names the membership programme, unless the shopper
  // already pays less than the membership price.
  const isTie = memberBestPrice === otherBestPrice;
  const isMemberOffer = isTie ? membershipPrice <= priceToShow : memberBestPrice < otherBestPrice;
  return { bestPriceValue, bestPriceType: isMemberOffer ? MEMBER_BEST_PRICE_LABEL : 'Best price' };
}

/**
 * Returns the prices to show for a product: what the shopper pays, the previous price if it was higher, and the best
 * price if an offer can make the product cheaper.
 */
export function getPricesToShow(product: ProductPrices, groups: PriceGroups) {
  const { price = 0, wasPrice = 0 } = product;
  const priceToShow = Math.min(
    price,
    getPriceOrInfinity(product.membershipPrice, groups.paysMemberPrices),
    getPriceOrInfinity(product.employeePrice, groups.isEmployee),
  );
  // Shoppers whose membership has ended may still pay membership prices, but get no offers.
  const isFormerMember = groups.paysMemberPrices && !groups.hasActiveMembership;
  return {
    priceToShow,
    wasPrice: wasPrice > priceToShow ? wasPrice : undefined,
    bestPrice: isFormerMember ? undefined : getBestPriceDetails(product, groups, priceToShow),
  };
}
