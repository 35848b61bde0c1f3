/** A cart as the commerce services describe it, with the sums that every page of the shop shows. */
import type { CartAnswer, CartAnswerEntry, CartAnswerProduct } from '@/features/basket/state/cartAnswer';
import { type Line, limitOf, linesOf, sumsOf, unitsIn } from '../../../business/basket';
import { returnsOf } from '../../../business/delivery';
import { sellerOf } from '../../../business/details';
import { INSTALMENTS_FROM } from '../../../business/payment';
import { pointsFor } from '../../../business/prices';
import { inStock } from '../../../business/stock';
import { productPath } from '../../../catalogue/products';
import { shops } from '../../../shops';
import type { Cart } from '../../../world';
import { inSize, shopPicture } from '../../pictures';

function productOf({ product, size, price }: Line): CartAnswerProduct {
  const { code, style, name, brand, concept, categories, colour, special, sizes, pictures } = product;
  const { back, swap } = returnsOf(product);
  const [picture = ''] = pictures;
  return {
    code: size.code,
    baseProduct: style,
    colorVariantCode: code,
    name,
    url: productPath(product),
    brand: { name: brand },
    images: [
      { format: 'basketProduct', url: inSize(picture, 240, 324) },
      { format: 'carouselRect', url: inSize(picture, 333, 450) },
    ],
    variants: [{ color: colour, size: sizes.length > 1 ? size.size : '' }],
    price: { value: price.value },
    threshold: limitOf(product),
    stock: { stockLevel: inStock(size) },
    concept: {
      code: concept,
      name: shops[concept].name,
      imageUrl: shopPicture(concept, 'logo').replace('https:', ''),
    },
    returnableProduct: back > 0,
    allowReturnDay: back,
    allowExchangeDay: swap,
    isExchangeAllowed: swap > 0,
    exchangeEnabled: swap > 0,
    isGiftCard: Boolean(special.isGiftCard),
    sellerName: sellerOf(product),
    conceptDelivery: Boolean(special.delivery),
    onlineAvailability: true,
    categories: categories.toReversed().map(({ id, title }) => ({ code: id, name: title })),
    allCategories: categories.map(({ title }) => ({ value: title })),
  };
}

function entryOf(line: Line, entryNumber: number): CartAnswerEntry {
  const { quantity, price, mrp, total, membership, receiver } = line;
  // A pair costs less than twice the piece.
  const isPair = total < price.value * quantity;
  return {
    entryNumber,
    quantity,
    basePrice: { value: isPair ? mrp : price.mrp },
    totalPrice: { value: total },
    promotionApplied: isPair,
    ...(isPair && { promotionData: { description: 'The second one at half the price' } }),
    membershipDiscounts: membership,
    ...(receiver && { receiverName: receiver.name, receiverEmail: receiver.email }),
    product: productOf(line),
  };
}

export function cartRecord({ code, guid, owner, entries }: Cart): CartAnswer {
  const lines = linesOf(entries, owner);
  const { mrp, discounts, membership, delivery, van, total, missing } = sumsOf(entries, owner);
  const skipShipping = lines.length > 0 && lines.every(({ product }) => product.special.isGiftCard);
  return {
    code,
    guid,
    totalItems: lines.length,
    totalUnitCount: unitsIn(entries),
    entries: lines.map(entryOf),
    totalPrice: { value: total },
    subTotal: { value: mrp - discounts - membership },
    promotionalDiscounts: { value: discounts },
    membershipDiscounts: { value: membership },
    membershipTotalSavings: membership,
    charges: {
      totalCharge: delivery + van,
      ...(!skipShipping && { shippingCharge: delivery }),
      ...(van && { furnitureCharge: van }),
    },
    totalLoyaltyPoints: pointsFor(total),
    loyaltyInfo: { isCurrentUserLinked: Boolean(owner?.loyalty.cardNumber) },
    installmentEligibleData: { cartEligibility: total >= INSTALMENTS_FROM },
    freeShippingDeficiencyAmount: missing,
    skipShipping,
    defaultAddressPresent: Boolean(owner?.addresses.some(({ defaultAddress }) => defaultAddress)),
  };
}
