/** Offers that can make a product cheaper: its promotions, and the banks' offers for their cards. */
import { type BankOfferRecord, bankOffers, getBankOffers } from '@/features/payment/state/bankOffers';
import { toList } from '@/services/records';
import type { RootState } from '@/shell/store/reducers';
import { getPricePromotionResponse, type PotentialPromotion, type PricePromotionData } from './offers';

/** Offer in the format that cards and sheets show. */
export interface OfferEntry extends BankOfferRecord {
  /** Whether the shopper gets the offer for this product alone. Other offers are for several products together. */
  isPotentialOffer?: boolean;
  isBestPrice?: boolean;
  /** Price of the product with this offer. */
  bestPrice?: number;
  bestPriceMessage?: string;
  /** Whether the offer is for a bank card, and not for certain products. */
  isBankOffer?: boolean;
}

/** Types of promotions that the displayed price already includes. All others depend on what else the shopper buys. */
export const APPLIED_PROMOTION_TYPES: readonly (string | undefined)[] = [
  'Percentage discount',
  'Fixed price',
  'Staff Discount Promotion',
  'Membership Discount Promotion',
];

/** Returns the promotions that the displayed price doesn't include yet. */
const getUnappliedPromotions = ({ potentialPromotions }: PricePromotionData) =>
  toList(potentialPromotions).filter(({ promotionType }) => !APPLIED_PROMOTION_TYPES.includes(promotionType));

/** Converts a promotion to offers. If the promotion consists of several discounts, each of them becomes an offer. */
function toOffers(promotion: PotentialPromotion): readonly OfferEntry[] {
  const { promotionType, potentialDiscount, browseUrl, endDate } = promotion;
  const isPotentialOffer = promotionType === 'Potential Product Promotion';
  const discounts = isPotentialOffer ? toList(potentialDiscount) : [];
  if (discounts.length === 0) return [{ ...promotion, isPotentialOffer }];
  return discounts.map((discount) => ({
    ...discount,
    title: discount.title ?? discount.discountCode,
    description: discount.description ?? discount.message,
    browseUrl,
    endDate,
    isPotentialOffer,
  }));
}

/** Returns all offers with their best prices: first the promotions of the product, then the offers of banks. */
export function combineBankOffersAndPromotions(
  product: PricePromotionData,
  bankOffers: readonly BankOfferRecord[],
): readonly OfferEntry[] {
  const currentPrice = product.price?.value;
  const promotions = getUnappliedPromotions(product)
    .flatMap(toOffers)
    .map((offer) => {
      // A price that the shopper pays anyway isn't marked as the best price.
      const isCurrentPrice = Boolean(offer.bestPrice) && offer.bestPrice === currentPrice;
      return { ...offer, isBestPrice: offer.isBestPrice && !isCurrentPrice };
    });
  return [...promotions, ...toList(bankOffers).map((offer) => ({ ...offer, isBankOffer: true }))];
}

/**
 * Returns all offers without their prices: one for each promotion, then those of banks. An offer that doesn't name a
 * bank counts as a promotion, so that it is shown with a link to its products.
 */
export const listOffersWithoutPrices = (
  product: PricePromotionData,
  bankAndOtherOffers: readonly BankOfferRecord[],
): readonly OfferEntry[] => [
  ...getUnappliedPromotions(product).map(({ title, description, endDate, browseUrl }) => ({
    title,
    description,
    endDate,
    browseUrl,
  })),
  ...toList(bankAndOtherOffers).map((offer) => ({ ...offer, isBankOffer: !!offer.bankName })),
];

/** Checks whether the banks' offers are loading for the first time. Nearly always, there are some. */
export function areFirstBankOffersLoading(state: RootState) {
  const { fetched, data } = bankOffers.read(state);
  return !fetched && data.length === 0;
}

/** Checks whether there are offers to show: a bank offer, or a first promotion that has a description. */
export function hasOffersToShow(state: RootState) {
  const hasBankOffers = toList(getBankOffers(state)).length > 0;
  const [firstPromotion] = getUnappliedPromotions(getPricePromotionResponse(state).data);
  return hasBankOffers || !!firstPromotion?.description;
}

/** Names under which the web shop uses this code. */
export { hasOffersToShow as getShowBankOffersStatusForPDPPage };
