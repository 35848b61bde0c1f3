/** Prices of products for a particular shopper, with their discounts and offers. */
import type { PotentialPromotion, PricePromotionData } from '@/features/product/state/offers';
import type { Buyer } from '../../../business/membership';
import { INSTALMENTS_FROM, lowestInstalment, midnightIn } from '../../../business/payment';
import { pointsFor, priceFor } from '../../../business/prices';
import { comboOf, isBestPrice, type Offer, offersFor, reductionsOf } from '../../../business/promotions';
import type { Product } from '../../../catalogue/products';

/** The backend's names for the kinds of discounts. */
const PROMOTION_TYPES = {
  everyone: 'Percentage discount',
  staff: 'Staff Discount Promotion',
  members: 'Membership Discount Promotion',
} as const;

export const formatRupees = (amount: number) => `₹${amount.toLocaleString('en-IN')}`;
/** Promotions began 30 days ago and end in 30 days, unless they are only for today. */
const PROMOTION_DAYS = 30;

/** Returns discounts that are part of the price, offers that could lower it, and combos. */
function getPromotions(product: Product, shopper?: Buyer): PotentialPromotion[] {
  const startDate = midnightIn(-PROMOTION_DAYS);
  const endDate = midnightIn(product.special.isForToday ? 1 : PROMOTION_DAYS);
  const offers = offersFor(product, shopper);
  const combo = comboOf(product, shopper);
  const lowestPrice = Math.min(...offers.map(({ price }) => price));
  const describePrice = ({ price }: Offer) => `Get it for ${formatRupees(price)}`;
  return [
    ...reductionsOf(product, shopper).map(({ kind, percent, price }) => ({
      promotionType: PROMOTION_TYPES[kind],
      code: `${kind}-${product.style}`,
      percentageDiscount: percent,
      discountedPrice: price,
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
  const { value, mrp, membership } = priceFor(product, shopper);
  const { style, badge, special } = product;
  return {
    price: { value, currencyIso: 'INR' },
    ...(value < mrp && { basePrice: { value: mrp } }),
    baseProduct: style,
    bestPrice: isBestPrice(product, shopper),
    isMembershipDiscount: membership > 0,
    loyaltyPoints: special.isGiftCard ? 0 : pointsFor(value),
    emiData: {
      emiServiceEnable: !special.isGiftCard,
      eligible: value >= INSTALMENTS_FROM,
      emiThreshold: INSTALMENTS_FROM,
      priceData: { formattedValue: formatRupees(lowestInstalment(value)) },
    },
    badges: badge ? [{ visible: true, position: 'leftbottom', badges: { title: badge } }] : [],
    potentialPromotions: getPromotions(product, shopper),
  };
}
