/** Converts a cart to the backend's record, with all its prices, totals, vouchers and errors. */
import type {
  CartResponse,
  CartResponseEntry,
  CartResponseProduct,
} from '@/features/basket/state/cartResponse';
import {
  calculateTotals,
  countPieces,
  createLines,
  findEntryProblems,
  getOrderLimit,
  type Line,
  roundToPaisa,
} from '../../../business/basket';
import { findServedCity } from '../../../business/cities';
import { estimateDelivery, getReturnPeriods } from '../../../business/delivery';
import { getGiftCardId, splitAmongGiftCards } from '../../../business/giftCards';
import { addMembershipsFromCart, type Buyer } from '../../../business/membership';
import {
  getRedeemableAmounts,
  MIN_INSTALMENT_PRICE,
  RUPEES_PER_POINT,
  toPoints,
} from '../../../business/payment';
import { getEarnedPoints } from '../../../business/prices';
import { getSellerName } from '../../../business/productDetails';
import { isBestPrice } from '../../../business/promotions';
import { getStock } from '../../../business/stock';
import { type AppliedVoucher, evaluateVouchers, isVoucherValidFor } from '../../../business/vouchers';
import { getProductPath, isRegularProduct } from '../../../catalogue/products';
import type { Cart } from '../../../sandboxData';
import type { Shopper } from '../../../shoppers';
import { shops } from '../../../shops';
import { getShopLogoUrl, resizeImageUrl } from '../../images';
import { getSuggestedVoucherRecords, toVoucherRecord } from './vouchers';

type Totals = ReturnType<typeof calculateTotals>;

/** Data that the record of an entry depends on, besides the entry itself. */
interface EntryContext {
  shopper?: Shopper;
  /** Undefined if the shopper's pincode is unknown, or if no shop delivers to it. */
  pincode?: string;
  vouchers: readonly AppliedVoucher[];
}

function toProductRecord(line: Line, { shopper, pincode }: EntryContext): CartResponseProduct {
  const { product, size, price, quantity } = line;
  const { code, style, name, brand, concept, categories, colour, special, sizes, imageUrls } = product;
  const { returnDays, exchangeDays } = getReturnPeriods(product);
  const [imageUrl = ''] = imageUrls;
  const stock = getStock(size);
  return {
    code: size.code,
    baseProduct: style,
    colorVariantCode: code,
    name,
    url: getProductPath(product),
    brand: { name: brand },
    images: [
      { format: 'basketProduct', url: resizeImageUrl(imageUrl, 240, 324) },
      { format: 'carouselRect', url: resizeImageUrl(imageUrl, 333, 450) },
    ],
    variants: [{ color: colour, size: sizes.length > 1 ? size.size : '' }],
    price: { value: price.value },
    threshold: getOrderLimit(product),
    // The app expects the number of pieces that the shopper can still add. If the cart already has more pieces than the
    // shop, it expects the shop's stock instead.
    stock: { stockLevel: quantity > stock ? stock : stock - quantity },
    concept: {
      code: concept,
      name: shops[concept].name,
      // The backend sends this URL without the protocol, and the app adds it.
      imageUrl: getShopLogoUrl(concept, 'logo').replace('https:', ''),
    },
    returnableProduct: returnDays > 0,
    allowReturnDay: returnDays,
    allowExchangeDay: exchangeDays,
    isExchangeAllowed: exchangeDays > 0,
    exchangeEnabled: exchangeDays > 0 && (!pincode || estimateDelivery(pincode).canExchange),
    isGiftCard: Boolean(special.isGiftCard),
    subscriptionItem: Boolean(special.isMembership),
    bestPrice: isBestPrice(product, shopper),
    sellerName: getSellerName(product),
    conceptDelivery: Boolean(special.vanDelivery),
    onlineAvailability: !special.isCarryBag,
    // The app reports the first of these as the product's category, so the list begins with the sub-category.
    categories: categories.toReversed().map(({ id, title }) => ({ code: id, name: title })),
    allCategories: categories.map(({ title }) => ({ value: title })),
  };
}

/**
 * Returns the vouchers and the delivery estimate of an entry. A combo has several lines, and the delivery estimate of
 * the product that arrives last.
 */
function getVoucherAndDeliveryFields(
  lines: readonly Line[],
  { pincode, vouchers }: EntryContext,
): Partial<CartResponseEntry> {
  const shippedLines = lines.filter(({ product }) => isRegularProduct(product));
  const deliveries = pincode ? shippedLines.map(({ product }) => estimateDelivery(pincode, product)) : [];
  const [lastDelivery] = deliveries.sort((a, b) => b.days - a.days);
  return {
    // The app shows the first of these as the entry's coupon, so the list has no refunds and credit vouchers.
    appliedVoucherData: vouchers
      .filter(({ kind }) => kind === 'promo')
      .map((voucher) => ({
        voucherCode: voucher.code,
        isVoucherApplicable: voucher.isValid && lines.some((line) => isVoucherValidFor(voucher, line)),
      })),
    ...(lastDelivery && {
      deliveryEstimateTatData: {
        tatDeliveryEstimatedDateMessage: lastDelivery.date,
        tatDeliveryEstimate: String(lastDelivery.days),
      },
    }),
  };
}

function toEntryRecord(line: Line, context: EntryContext): CartResponseEntry {
  const { entryNumber, quantity, price, totalMrp, total, memberDiscount, receiver, comboId } = line;
  // Half-price pieces make the total lower than the price of all pieces. If they form pairs with other products, the
  // line has a `comboId`, and `toComboRecord` describes the promotion instead.
  const hasHalfPricePieces = !comboId && total < price.value * quantity;
  return {
    entryNumber,
    quantity,
    // With a promotion, the app expects the price of all pieces together here. Otherwise it expects that of one piece.
    basePrice: { value: hasHalfPricePieces ? totalMrp : price.mrp },
    totalPrice: { value: total },
    promotionApplied: hasHalfPricePieces,
    ...(hasHalfPricePieces && { promotionData: { description: 'The second one at half the price' } }),
    membershipDiscounts: memberDiscount,
    ...(receiver && {
      receiverName: receiver.name,
      receiverEmail: receiver.email,
      senderName: context.shopper?.firstName,
    }),
    ...getVoucherAndDeliveryFields([line], context),
    product: toProductRecord(line, context),
  };
}

/**
 * Converts the lines of a cart to the backend's entries. The products of a combo become a single entry, at the position
 * of the first of them.
 */
export const toEntryRecords = (lines: readonly Line[], context: EntryContext) =>
  lines.flatMap((line): CartResponseEntry[] => {
    if (!line.comboId) return [toEntryRecord(line, context)];
    const comboLines = lines.filter(({ comboId }) => comboId === line.comboId);
    const isFirstOfCombo = line === comboLines[0];
    return isFirstOfCombo ? [toComboRecord(comboLines, context)] : [];
  });

/** Converts the lines of a combo to a single entry, which contains the entries of the products. */
function toComboRecord(lines: readonly Line[], context: EntryContext): CartResponseEntry {
  const sum = (amounts: readonly number[]) => amounts.reduce((total, amount) => total + amount, 0);
  return {
    multiProductPromotion: true,
    productPromoMsg: 'Mix and match: the second one at half the price',
    basePrice: { value: sum(lines.map(({ totalMrp }) => totalMrp)) },
    totalPrice: { value: sum(lines.map(({ total }) => total)) },
    ...getVoucherAndDeliveryFields(lines, context),
    entries: lines.map((line) => toEntryRecord(line, context)),
  };
}

function getDeliveryMode({ concept, isCollected }: Cart, buyer?: Buyer) {
  if (isCollected) return 'click-and-collect';
  return buyer?.memberOf.includes(concept) ? 'segment-free-shipping' : 'standard-shipping';
}

/** The backend's error codes for problems with an entry. */
const ERROR_CODES = {
  'sold out': 'product.outofstock.error.msg',
  'too few left': 'product.lowstock.error.msg',
  limit: 'product.threshold.error.msg',
} as const;

/** Returns the errors that prevent the order. Returns an empty object if there are none. */
function getValidationFields({ entries }: Cart, vouchers: readonly AppliedVoucher[]): Partial<CartResponse> {
  const cartEntryErrors = findEntryProblems(entries).map(({ entryNumber, problem }) => ({
    key: entryNumber,
    value: { statusCode: ERROR_CODES[problem] },
  }));
  const hasInvalidVoucher = vouchers.some(({ isValid }) => !isValid);
  const globalErrors = hasInvalidVoucher ? [{ statusCode: 'cart.voucher.expired' }] : [];
  if (!cartEntryErrors.length && !globalErrors.length) return {};
  return { cartValidationResponse: { cartEntryErrors, globalErrors, validationErrors: [] } };
}

/**
 * Returns the amounts that points, credit and gift cards pay, the limits for these amounts, and the options for paying
 * the rest.
 */
function getPaymentFields(
  { owner, entries, payMode, paidWith }: Cart,
  { total: amountDue, payOnDeliveryFee, bankOffer: bankDiscount, points, credit, giftCards }: Totals,
): Partial<CartResponse> {
  const amountDueBeforeBankDiscount = roundToPaisa(amountDue + bankDiscount);
  // Points and credit can pay everything that the gift cards don't pay, except the fee for payment on delivery.
  // `amountDue` no longer includes what points and credit already pay, so add that back.
  const amountForPointsAndCredit = roundToPaisa(
    amountDueBeforeBankDiscount - payOnDeliveryFee + points + credit,
  );
  const limits = owner && getRedeemableAmounts(owner, amountForPointsAndCredit);
  const isFullyPaid = entries.length > 0 && !amountDue;
  return {
    originalTotalPrice: { value: amountDueBeforeBankDiscount },
    ...(bankDiscount > 0 && { bankOfferDiscount: bankDiscount }),
    paymentMode: isFullyPaid ? { code: 'ZERO_COST' } : { code: payMode },
    installmentEligibleData: {
      cartEligibility: amountDueBeforeBankDiscount - payOnDeliveryFee >= MIN_INSTALMENT_PRICE,
      emiEnabled: true,
      minimumThreshold: MIN_INSTALMENT_PRICE,
    },
    loyaltyInfo: {
      isCurrentUserLinked: Boolean(owner?.loyalty.cardNumber),
      isEligibleToBurn: Boolean(limits && limits.maxPoints >= limits.minPoints),
      isEnabled: true,
      currentRedeemedPoints: toPoints(points),
      minRedeemablePoints: limits?.minPoints,
      maxRedeemablePoints: limits?.maxPoints,
      totalAvailablePoints: owner?.loyalty.points,
      valuePerPoint: RUPEES_PER_POINT,
    },
    availableWalletFundAmount: { value: owner?.credit ?? 0 },
    walletMaxRedeemableAmount: { value: limits?.maxCredit ?? 0 },
    isAmountAvailableForGiftCardRedemption: amountDue > 0,
    appliedGiftCards: {
      giftCards: splitAmongGiftCards(paidWith?.giftCards, giftCards).map(({ number, share }) => ({
        id: getGiftCardId({ number }),
        cardNumber: number,
        amount: { value: share },
      })),
    },
  };
}

/** Converts a cart to the backend's record. The delivery estimates are those for `pincode`. */
export function toCartRecord(cart: Cart, pincode = cart.pincode): CartResponse {
  const { code, guid, owner: shopper, entries } = cart;
  const buyer = addMembershipsFromCart(entries, shopper);
  const lines = createLines(entries, buyer);
  const vouchers = evaluateVouchers(cart.voucherCodes, lines, buyer);
  const servedPincode = findServedCity(pincode) && pincode;
  const entryRecords = toEntryRecords(lines, { shopper, vouchers, pincode: servedPincode });
  const totals = calculateTotals(entries, buyer, cart);
  const { parcelCharge, vanCharge, platformFee } = totals;
  const giftCardCount = lines.filter(({ product }) => product.special.isGiftCard).length;
  return {
    code,
    guid,
    totalItems: entryRecords.length,
    totalUnitCount: countPieces(entries),
    entries: entryRecords,
    totalPrice: { value: totals.total },
    subTotal: { value: totals.mrp - totals.discounts - totals.memberDiscount },
    promotionalDiscounts: { value: totals.discounts },
    membershipDiscounts: { value: totals.memberDiscount },
    membershipTotalSavings: totals.memberDiscount + totals.memberVouchers,
    loyaltyDiscount: { value: totals.points },
    totalWalletRedeemAmount: { value: totals.credit },
    totalGiftCardDiscount: { value: totals.giftCards },
    paymentCost: { value: totals.payOnDeliveryFee },
    charges: {
      totalCharge: (parcelCharge ?? 0) + (vanCharge ?? 0) + (platformFee ?? 0),
      shippingCharge: parcelCharge,
      furnitureCharge: vanCharge,
      convenienceFee: platformFee,
    },
    appliedVouchersInfo: vouchers.map(toVoucherRecord),
    potentialOrderPromotions: getSuggestedVoucherRecords(cart, lines),
    ...getValidationFields(cart, vouchers),
    totalLoyaltyPoints: getEarnedPoints(totals.total),
    freeShippingDeficiencyAmount: totals.missingForFreeDelivery,
    deliveryMode: { code: getDeliveryMode(cart, buyer) },
    deliveryAddress: cart.address,
    skipShipping: lines.length > 0 && lines.every(({ product }) => !isRegularProduct(product)),
    defaultAddressPresent: Boolean(shopper?.addresses.some(({ defaultAddress }) => defaultAddress)),
    isOnlyGiftCard: giftCardCount > 0 && giftCardCount === lines.length,
    isMixProduct: giftCardCount > 0 && giftCardCount < lines.length,
    ...getPaymentFields(cart, totals),
  };
}
