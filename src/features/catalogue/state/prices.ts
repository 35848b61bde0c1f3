/** What this shopper pays for a product, and for how little they could have it with the best offer open to them. */
import { createSelector } from 'reselect';
import { getGeoUserSegmentData } from '@/features/location/state/userSegments';
import { getLandingPageData } from '@/features/loyalty/state/landingPage';
import { programmeName } from '@/features/loyalty/state/programmeNames';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';

/** In rupees. A price that is absent or 0 is not offered. */
export interface ProductPrices {
  price?: number;
  /** Before the discount. */
  wasPrice?: number;
  employeePrice?: number;
  membershipPrice?: number;
  /** These three are reached with a promotion. */
  bestPrice?: number;
  employeeBestPrice?: number;
  membershipBestPrice?: number;
}

export interface PriceGroups {
  isEmployee: boolean;
  /** Pays membership prices. */
  isInMemberSegment: boolean;
  /** Has subscribed to the shop's programme, which alone opens the offers for members. */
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
const getPriceIfOffered = (price: number | undefined, isOpen = true) =>
  isOpen && price && price > 0 ? price : NOT_OFFERED;

export const MEMBERS_OFFER = programmeName ? `${programmeName} best price` : 'Best price';

/** Who has a price of their own gets offers of their own, and the one for everyone only beside those of one group. */
function getBestPriceDetails(
  product: ProductPrices,
  { isEmployee, isSubscribed }: PriceGroups,
  priceToShow: number,
) {
  const { membershipPrice = 0, employeePrice = 0 } = product;
  const asMember = isSubscribed && membershipPrice > 0;
  const asEmployee = isEmployee && employeePrice > 0;
  const forMembers = getPriceIfOffered(product.membershipBestPrice, asMember);
  const forEmployees = getPriceIfOffered(product.employeeBestPrice, asEmployee);
  const hasOwn = Math.min(forMembers, forEmployees) < NOT_OFFERED;
  const forEveryone = getPriceIfOffered(
    product.bestPrice,
    hasOwn ? asMember !== asEmployee : !asMember && !asEmployee,
  );

  const forOthers = Math.min(forEmployees, forEveryone);
  const isMembers = forMembers < forOthers || (forMembers === forOthers && membershipPrice <= priceToShow);
  return {
    bestPriceValue: Math.min(forMembers, forOthers),
    bestPriceType: isMembers ? MEMBERS_OFFER : 'Best price',
  };
}

export function getShopperPrices(product: ProductPrices, groups: PriceGroups) {
  const { price = 0, wasPrice = 0 } = product;
  const priceToShow = Math.min(
    price,
    getPriceIfOffered(product.membershipPrice, groups.isInMemberSegment),
    getPriceIfOffered(product.employeePrice, groups.isEmployee),
  );
  const best = getBestPriceDetails(product, groups, priceToShow);
  // The segment also holds shoppers without a subscription, who get its prices but none of its offers.
  const mayTakeOffers = !groups.isInMemberSegment || groups.isSubscribed;
  return {
    priceToShow,
    wasPrice: wasPrice > priceToShow ? wasPrice : undefined,
    best: mayTakeOffers && best.bestPriceValue < priceToShow ? best : undefined,
  };
}
