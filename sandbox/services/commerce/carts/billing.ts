/** From the shipping step to the payment: what the order comes to there, and how it can be paid. */
import type { PaymentMode } from '@/features/payment/state/paymentDetails';
import { chooseAddress, saveAddress } from '../../../business/addresses';
import { AT_THE_DOOR, linesOf } from '../../../business/basket';
import { storesOf, vanDays } from '../../../business/delivery';
import { NET_BANKS, PAYMENT_MODES, WALLETS } from '../../../business/payment';
import { servedCityOf } from '../../../business/places';
import { isGoods } from '../../../catalogue/products';
import type { Address, Card, Shopper } from '../../../shoppers';
import type { Cart, Collector } from '../../../world';
import { addressRecords } from '../addresses';
import { type OfCart, refusal } from '../answers';
import { checked, NO_VAN } from './shipping';

const cardRecord = ({ id, number, issuer, isDebit }: Card, at: number) => ({
  id,
  cardNumber: number,
  cardType: { code: issuer },
  cardCategory: isDebit ? 'DEBIT' : 'CREDIT',
  customerPaymentId: id,
  subscriptionId: id,
  debitCard: isDebit,
  isSecured: true,
  saved: true,
  defaultPayment: at === 0,
});

function bill(
  cart: Cart,
  shopper: Shopper,
  c: OfCart,
  deliveryAddress: object,
  problems?: readonly string[],
) {
  // The payment begins with the first way that is open.
  cart.onDelivery = false;
  const products = linesOf(cart.entries).map(({ product }) => product);
  const has = (fact: (special: (typeof products)[number]['special']) => unknown) =>
    products.some(({ special }) => fact(special));
  const isCustomFurniture = has(({ delivery }) => delivery === 'own van, made to order');
  const isGiftCard = has((special) => special.isGiftCard);
  const subscriptionItemPresent = has((special) => special.isMembership);
  const codOptionAvailable =
    !cart.isCollected && !isCustomFurniture && !isGiftCard && !subscriptionItemPresent;

  const answer = checked(cart, problems);
  const { totalPrice, installmentEligibleData, loyaltyInfo } = answer.cart;
  const total = totalPrice?.value ?? 0;
  const cards = shopper.cards.map(cardRecord);
  const hasCredit = shopper.credit > 0;
  return c.json({
    ...answer,
    cart: { ...answer.cart, deliveryAddress },
    availablePaymentModes: PAYMENT_MODES.map(({ code, from, to }): PaymentMode => {
      const isWithin = total >= from && total <= to;
      return {
        code,
        enabled: isWithin && (code !== 'COD_PAYMENT_MODE' || codOptionAvailable),
        errMsg: isWithin ? '' : 'checkout.payment.threshold.errormsg',
        threshold: to,
        lowerThreshold: from,
      };
    }),
    codOptionAvailable,
    codPaymentCost: AT_THE_DOOR,
    ...{ isCustomFurniture, isGiftCard, subscriptionItemPresent },
    ...{ installmentEligibleData, loyaltyInfo },
    isWalletEnabled: hasCredit,
    isWalletRedeemEligible: hasCredit,
    isAmountAvailableForGiftCardRedemption: total > 0,
    isBankOfferFeatureEnabled: true,
    supportedNetBanks: NET_BANKS,
    supportedWallets: WALLETS,
    creditCardPaymentInfos: cards.filter(({ debitCard }) => !debitCard),
    debitCardPaymentInfos: cards.filter(({ debitCard }) => debitCard),
    billingAddresses: addressRecords(shopper, cart.pincode),
    paymentInfo: {
      paymentGatewayRequestData: {
        signInNumber: shopper.signInMobile,
        customerId: shopper.customerPK,
        phNumber: shopper.signInMobile,
        email: shopper.uid,
        paymentProvider: 'PayU',
      },
    },
  });
}

interface CollectRequest extends Collector {
  storeCode: string;
}

/** One without an id is new. */
type BillingRequest = Address & { slots?: { date: string }[] };

export async function billingDetails(cart: Cart, shopper: Shopper, c: OfCart) {
  const { slots, ...written } = await c.req.json<BillingRequest>();
  const address = written.id
    ? chooseAddress(shopper, written.id)
    : saveAddress(shopper, { ...written, cellphone: decodeURIComponent(written.cellphone ?? '') });
  if (!address) return refusal(c, 400, 'ValidationError', 'cart.delivery.address.missing');
  const { postalCode } = address;
  Object.assign(cart, { pincode: postalCode, isCollected: false });
  const lines = linesOf(cart.entries);
  if (lines.some(({ product }) => isGoods(product)) && !servedCityOf(postalCode)) {
    return bill(cart, shopper, c, address, ['kelvara.common.delivery.error.message']);
  }
  const days = vanDays(lines, postalCode);
  const isVanFree = !days || days.some(({ key }) => key === slots?.[0]?.date);
  return bill(cart, shopper, c, address, isVanFree ? [] : [NO_VAN]);
}

export async function addClickCollect(cart: Cart, shopper: Shopper, c: OfCart) {
  const { storeCode, customerName, email, mobileNumber } = await c.req.json<CollectRequest>();
  const store = storesOf(cart.concept).find(({ code }) => code === storeCode);
  if (!store) return refusal(c, 400, 'ValidationError', 'No such store');
  const collector = { customerName, email, mobileNumber: `+91${mobileNumber.slice(-10)}` };
  Object.assign(cart, { isCollected: true, pincode: store.city[0], store: storeCode, collector });
  return bill(cart, shopper, c, { formattedAddress: store.address, postalCode: store.city[0] });
}
