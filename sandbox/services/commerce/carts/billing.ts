/** From the shipping step to the payment: what the order comes to there, and how it can be paid. */
import type { BillingDetails } from '@/features/payment/state/bill';
import { chooseAddress, saveAddress } from '../../../business/addresses';
import { AT_THE_DOOR, linesOf } from '../../../business/basket';
import { isVanFree, storesOf } from '../../../business/delivery';
import { NET_BANKS, ON_DELIVERY, WALLETS } from '../../../business/payment';
import { servedCityOf } from '../../../business/places';
import { isGoods } from '../../../catalogue/products';
import type { Address, Checkout, Collector, Shopper } from '../../../shoppers';
import type { Cart } from '../../../world';
import { toAddressRecords } from '../addresses';
import { type CartContext, sendError } from '../http';
import { getSavedCards } from '../payments/cardOffers';
import { applyCredit } from './partPayments';
import { getCartRestrictions, getPaymentModes } from './paymentModes';
import { VAN_UNAVAILABLE, validateCart } from './shipping';

export const toPayer = ({ signInMobile, customerPK, uid }: Shopper) => ({
  signInNumber: signInMobile,
  customerId: customerPK,
  phNumber: signInMobile,
  email: uid,
  paymentProvider: 'PayU',
});

function sendBill(cart: Cart, shopper: Shopper, c: CartContext, problems?: readonly string[]) {
  applyCredit(cart, shopper, c.req.query('walletSelected'));
  const availablePaymentModes = getPaymentModes(cart);
  const [first] = availablePaymentModes.filter(({ enabled }) => enabled);
  // The payment begins with it, and it has a price.
  if (first?.code === ON_DELIVERY) cart.payMode = ON_DELIVERY;
  const answer = validateCart(cart, problems);
  const { totalPrice, installmentEligibleData, loyaltyInfo } = answer.cart;
  const hasCredit = shopper.credit > 0;
  return c.json<BillingDetails>({
    ...answer,
    availablePaymentModes,
    codPaymentCost: AT_THE_DOOR,
    ...getCartRestrictions(cart),
    ...{ installmentEligibleData, loyaltyInfo },
    isWalletEnabled: hasCredit,
    isWalletRedeemEligible: hasCredit,
    isAmountAvailableForGiftCardRedemption: Boolean(totalPrice?.value),
    isBankOfferFeatureEnabled: true,
    supportedNetBanks: NET_BANKS,
    supportedWallets: WALLETS,
    ...getSavedCards(cart, shopper),
    billingAddresses: toAddressRecords(shopper, cart.pincode),
    paymentInfo: { paymentGatewayRequestData: toPayer(shopper) },
  });
}

interface CollectRequest extends Collector {
  storeCode: string;
}

/** One without an id is new. Gift cards alone can do without any. */
type BillingRequest = Address & { slots?: NonNullable<Checkout['slot']>[] };

export async function submitDeliveryAddress(cart: Cart, shopper: Shopper, c: CartContext) {
  const { slots = [], ...written } = await c.req.json<BillingRequest>();
  const address = written.id
    ? chooseAddress(shopper, written.id)
    : saveAddress(shopper, { ...written, cellphone: decodeURIComponent(written.cellphone ?? '') });
  const lines = linesOf(cart.entries);
  const isSent = lines.some(({ product }) => isGoods(product));
  if (!address && isSent) return sendError(c, 400, 'ValidationError', 'cart.delivery.address.missing');
  const { postalCode: pincode = cart.pincode } = address ?? {};
  const [slot] = slots;
  Object.assign(cart, { address, pincode, isCollected: false, slot });
  if (isSent && !servedCityOf(pincode)) {
    return sendBill(cart, shopper, c, ['kelvara.common.delivery.error.message']);
  }
  return sendBill(cart, shopper, c, isVanFree(cart) ? [] : [VAN_UNAVAILABLE]);
}

export async function submitCollectionStore(cart: Cart, shopper: Shopper, c: CartContext) {
  const { storeCode, customerName, email, mobileNumber } = await c.req.json<CollectRequest>();
  const store = storesOf(cart.concept).find(({ code }) => code === storeCode);
  if (!store) return sendError(c, 400, 'ValidationError', 'No such store');
  const collector = { customerName, email, mobileNumber: `+91${mobileNumber.slice(-10)}` };
  Object.assign(cart, { isCollected: true, pincode: store.city[0], store: storeCode, collector });
  return sendBill(cart, shopper, c);
}
