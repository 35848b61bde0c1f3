/** Offers that can make a product cheaper: its promotions, and the banks' offers for their cards. */
import { type BankOfferRecord, getFetchBinBasedOfferData } from '@/features/payment/state/bankOffers';
import { toList } from '@/services/records';
import type { RootState } from '@/shell/store/reducers';
import { getPricePromotion, type PotentialPromotion, type PricePromotionData } from './offers';

/** Offer in the format that cards and sheets show. */
export interface OfferEntry extends BankOfferRecord {
  /** Whether this product alone is enough for the offer. Other promotions need several products. */
  isPotentialOffer?: boolean;
  isBestPrice?: boolean;
  /** Price of the product with this offer. */
  bestPrice?: number;
  bestPriceMessage?: string;
  /** Whether the offer is for a bank card, and not for certain products. */
  isBankOffer?: boolean;
}

/** Types of promotions that are already included in the price. */
const APPLIED_PROMOTION_TYPES: readonly (string | undefined)[] = [
  'Percentage discount',
  'Fixed price',
  'Staff Discount Promotion',
  'Membership Discount Promotion',
];
const getOpenPromotions = ({ potentialPromotions }: PricePromotionData) =>
  toList(potentialPromotions).filter(({ promotionType }) => !APPLIED_PROMOTION_TYPES.includes(promotionType));

/** Converts a promotion to offers. A promotion may have several steps, and each of them becomes an offer. */
function toOffers(promotion: PotentialPromotion): readonly OfferEntry[] {
  const { promotionType, potentialDiscount, browseUrl, endDate } = promotion;
  const isPotentialOffer = promotionType === 'Potential Product Promotion';
  const steps = isPotentialOffer ? toList(potentialDiscount) : [];
  if (steps.length === 0) return [{ ...promotion, isPotentialOffer }];
  return steps.map((step) => ({
    ...step,
    title: step.title ?? step.discountCode,
    description: step.description ?? step.message,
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
  const promotions = getOpenPromotions(product)
    .flatMap(toOffers)
    .map((offer) => {
      const isAlreadyPaid = Boolean(offer.bestPrice) && offer.bestPrice === currentPrice;
      return { ...offer, isBestPrice: offer.isBestPrice && !isAlreadyPaid };
    });
  return [...promotions, ...toList(bankOffers).map((offer) => ({ ...offer, isBankOffer: true }))];
}

/**
 * Returns the offers without prices, and only one for each promotion. A bank offer without the name of a bank is shown
 * like a promotion, with a link to its products.
 */
export const getOfferSummaries = (
  product: PricePromotionData,
  bankOffers: readonly BankOfferRecord[],
): readonly OfferEntry[] => [
  ...getOpenPromotions(product).map(({ title, description, endDate, browseUrl }) => ({
    title,
    description,
    endDate,
    browseUrl,
  })),
  ...toList(bankOffers).map((offer) => ({ ...offer, isBankOffer: !!offer.bankName })),
];

/** Checks whether there are offers to show. Of the promotions, only the first one counts. */
export function getShowBankOffersStatusForPDPPage(state: RootState) {
  const hasBankOffers = toList(getFetchBinBasedOfferData(state)).length > 0;
  const [firstPromotion] = getOpenPromotions(getPricePromotion(state).data);
  return hasBankOffers || !!firstPromotion?.description;
}
