/** Converts a product's price for one shopper to the backend's record, with all discounts and offers. */
import type { PotentialPromotion, PricePromotionData } from '@/features/product/state/offers';
import type { Buyer } from '../../../business/membership';
import {
  calculateLowestInstalment,
  getMidnightInDays,
  MIN_INSTALMENT_PRICE,
} from '../../../business/payment';
import { getEarnedPoints, getPrice } from '../../../business/prices';
import {
  getComboOffer,
  getDiscounts,
  getOffers,
  isBestPrice,
  type Offer,
} from '../../../business/promotions';
import type { Product } from '../../../catalogue/products';

/** The backend's names for the kinds of discounts. */
const PROMOTION_TYPES = {
  everyone: 'Percentage discount',
  staff: 'Staff Discount Promotion',
  members: 'Membership Discount Promotion',
} as const;

export const formatRupees = (amount: number) => `₹${amount.toLocaleString('en-IN')}`;

/** Promotions began this many days ago. They also end in this many days, except offers for a single day. */
const PROMOTION_DAYS = 30;

/**
 * Returns the discounts that the product's price includes, the offers that could lower the price further, and the combo
 * offer.
 */
function getPromotions(product: Product, shopper?: Buyer): PotentialPromotion[] {
  const startDate = getMidnightInDays(-PROMOTION_DAYS);
  const endDate = getMidnightInDays(product.special.hasOfferForToday ? 1 : PROMOTION_DAYS);
  const offers = getOffers(product, shopper);
  const combo = getComboOffer(product, shopper);
  const lowestPrice = Math.min(...offers.map(({ price }) => price));
  const describePrice = ({ price }: Offer) => `Get it for ${formatRupees(price)}`;
  return [
    ...getDiscounts(product, shopper).map(({ kind, percent, reducedPrice }) => ({
      promotionType: PROMOTION_TYPES[kind],
      code: `${kind}-${product.style}`,
      percentageDiscount: percent,
      discountedPrice: reducedPrice,
      startDate,
      endDate,
    })),
    ...offers.map((offer) => ({
      promotionType: 'Potential Product Promotion',
      code: offer.code,
      title: offer.title,
      description: `${describePrice(offer)}. ${offer.text}`,
      startDate,
      endDate,
      browseUrl: offer.path,
      potentialDiscount: [
        {
          title: offer.title,
          description: offer.text,
          discountCode: offer.code,
          code: offer.code,
          isBestPrice: offer.price === lowestPrice,
          bestPrice: offer.price,
          bestPriceMessage: describePrice(offer),
        },
      ],
    })),
    ...(combo
      ? [
          {
            promotionType: 'Combo Promotion',
            code: combo.code,
            title: combo.title,
            description: combo.text,
            startDate,
            endDate,
            browseUrl: combo.path,
          },
        ]
      : []),
  ];
}

export function toPriceRecord(product: Product, shopper?: Buyer): PricePromotionData {
  const { value, mrp, memberDiscount } = getPrice(product, shopper);
  const { style, badge, special } = product;
  return {
    price: { value, currencyIso: 'INR' },
    ...(value < mrp && { basePrice: { value: mrp } }),
    baseProduct: style,
    bestPrice: isBestPrice(product, shopper),
    isMembershipDiscount: memberDiscount > 0,
    loyaltyPoints: special.isGiftCard ? 0 : getEarnedPoints(value),
    emiData: {
      emiServiceEnable: !special.isGiftCard,
      eligible: value >= MIN_INSTALMENT_PRICE,
      emiThreshold: MIN_INSTALMENT_PRICE,
      priceData: { formattedValue: formatRupees(calculateLowestInstalment(value)) },
    },
    badges: badge ? [{ visible: true, position: 'leftbottom', badges: { title: badge } }] : [],
    potentialPromotions: getPromotions(product, shopper),
  };
}
