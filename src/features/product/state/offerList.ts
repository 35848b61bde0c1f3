/** What can still make a product cheaper: its promotions, and the offers of banks for their cards. */
import { type BankOfferRecord, getFetchBinBasedOfferData } from '@/features/payment/state/bankOffers';
import { toList } from '@/services/records';
import type { RootState } from '@/shell/store/reducers';
import { getPricePromotion, type PotentialPromotion, type PricePromotionData } from './offers';

/** One offer, as cards and sheets show it. */
export interface OfferEntry extends BankOfferRecord {
  /** Within reach for the product alone; other promotions take several. */
  isPotentialOffer?: boolean;
  isBestPrice?: boolean;
  /** What the product would cost with it. */
  bestPrice?: number;
  bestPriceMessage?: string;
  /** Counts for a card, whatever it pays for. */
  isBankOffer?: boolean;
}

const APPLIED_PROMOTION_TYPES: readonly (string | undefined)[] = [
  'Percentage discount',
  'Fixed price',
  'Staff Discount Promotion',
  'Membership Discount Promotion',
];
const getOpenPromotions = ({ potentialPromotions }: PricePromotionData) =>
  toList(potentialPromotions).filter(({ promotionType }) => !APPLIED_PROMOTION_TYPES.includes(promotionType));

/** A promotion may have several steps, each an offer of its own. */
function toOffers(promotion: PotentialPromotion): readonly OfferEntry[] {
  const { promotionType, potentialDiscount, browseUrl, endDate } = promotion;
  const isPotentialOffer = promotionType === 'Potential Product Promotion';
  const steps = isPotentialOffer ? toList(potentialDiscount) : [];
  if (!steps.length) return [{ ...promotion, isPotentialOffer }];
  return steps.map((step) => ({
    ...step,
    title: step.title ?? step.discountCode,
    description: step.description ?? step.message,
    browseUrl,
    endDate,
    isPotentialOffer,
  }));
}

/** Those of a product come first, step by step, with the prices within reach. */
export const combineBankOffersAndPromotions = (
  product: PricePromotionData,
  bankOffers: readonly BankOfferRecord[],
): readonly OfferEntry[] => [
  ...getOpenPromotions(product)
    .flatMap(toOffers)
    .map((offer) => ({
      ...offer,
      // No news where the shopper pays that price already.
      isBestPrice: offer.isBestPrice && !(offer.bestPrice && offer.bestPrice === product.price?.value),
    })),
  ...toList(bankOffers).map((offer) => ({ ...offer, isBankOffer: true })),
];

/** One for each promotion, without prices. What names no bank leads to products, as promotions do. */
export const plainOffers = (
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

/** Whether there is anything to tell. The first promotion speaks for all. */
export function getShowBankOffersStatusForPDPPage(state: RootState) {
  const [first] = getOpenPromotions(getPricePromotion(state).data);
  return toList(getFetchBinBasedOfferData(state)).length > 0 || !!first?.description;
}
