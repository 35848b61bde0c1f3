/** Submits the shipping step of the checkout, and sends the totals and payment methods for the payment step. */
import type { BillingDetails } from '@/features/payment/state/billingDetails';
import { addAddress, selectAddress } from '../../../business/addresses';
import { createLines, PAY_ON_DELIVERY_FEE } from '../../../business/basket';
import { findServedCity } from '../../../business/cities';
import { getAllStores, isVanSlotAvailable } from '../../../business/delivery';
import { NET_BANKS, PAY_ON_DELIVERY, WALLETS } from '../../../business/payment';
import { isRegularProduct } from '../../../catalogue/products';
import type { Cart } from '../../../sandboxData';
import type { Address, Checkout, Collector, Shopper } from '../../../shoppers';
import { toAddressRecords } from '../addresses';
import { type CartContext, sendError } from '../http';
import { getSavedCards } from '../payments/cardOffers';
import { applyCreditChoice } from './partPayments';
import { getCartRestrictions, getPaymentModes } from './paymentModes';
import { getCartWithErrors, VAN_UNAVAILABLE_ERROR } from './shipping';

/** Returns the shopper's data for the payment gateway. */
export const toPayerRecord = ({ signInMobile, customerPK, uid }: Shopper) => ({
  signInNumber: signInMobile,
  customerId: customerPK,
  phNumber: signInMobile,
  email: uid,
  paymentProvider: 'PayU',
});

/**
 * Sends everything that the payment step shows. Also selects the payment mode with which the step begins. `errorCodes`
 * are errors of the shipping step that prevent the order.
 */
function startPaymentStep(cart: Cart, shopper: Shopper, c: CartContext, errorCodes?: readonly string[]) {
  applyCreditChoice(cart, shopper, c);
  const availablePaymentModes = getPaymentModes(cart);
  // The app preselects the first available payment mode. If this is payment on delivery, the total must include the fee
  // for it.
  const preselectedMode = availablePaymentModes.find(({ enabled }) => enabled);
  if (preselectedMode?.code === PAY_ON_DELIVERY) cart.payMode = PAY_ON_DELIVERY;
  const cartWithErrors = getCartWithErrors(cart, errorCodes);
  const { totalPrice, installmentEligibleData, loyaltyInfo } = cartWithErrors.cart;
  const hasCredit = shopper.credit > 0;
  return c.json<BillingDetails>({
    ...cartWithErrors,
    availablePaymentModes,
    codPaymentCost: PAY_ON_DELIVERY_FEE,
    ...getCartRestrictions(cart),
    installmentEligibleData,
    loyaltyInfo,
    isWalletEnabled: hasCredit,
    isWalletRedeemEligible: hasCredit,
    isAmountAvailableForGiftCardRedemption: Boolean(totalPrice?.value),
    isBankOfferFeatureEnabled: true,
    supportedNetBanks: NET_BANKS,
    supportedWallets: WALLETS,
    ...getSavedCards(cart, shopper),
    billingAddresses: toAddressRecords(shopper, cart.pincode),
    paymentInfo: { paymentGatewayRequestData: toPayerRecord(shopper) },
  });
}

interface CollectRequest extends Collector {
  storeCode: string;
}

/**
 * Delivery address, and the time of the furniture delivery. A new address has no ID. If the cart has only gift cards,
 * the fields of the address can be missing.
 */
type BillingRequest = Address & { slots?: NonNullable<Checkout['slot']>[] };

/** Sets the cart's delivery address and the time of its furniture delivery, and continues with the payment step. */
export async function chooseDeliveryAndStartPaymentStep(cart: Cart, shopper: Shopper, c: CartContext) {
  const { slots = [], ...addressForm } = await c.req.json<BillingRequest>();
  // The phone number of a new address can be URL-encoded, because it begins with a plus sign.
  const cellphone = decodeURIComponent(addressForm.cellphone ?? '');
  const address = addressForm.id
    ? selectAddress(shopper, addressForm.id)
    : addAddress(shopper, { ...addressForm, cellphone });
  const needsDelivery = createLines(cart.entries).some(({ product }) => isRegularProduct(product));
  if (!address && needsDelivery) return sendError(c, 400, 'ValidationError', 'cart.delivery.address.missing');
  const pincode = address?.postalCode ?? cart.pincode;
  const [slot] = slots;
  Object.assign(cart, { address, pincode, isCollected: false, slot });
  if (needsDelivery && !findServedCity(pincode)) {
    return startPaymentStep(cart, shopper, c, ['kelvara.common.delivery.error.message']);
  }
  return startPaymentStep(cart, shopper, c, isVanSlotAvailable(cart) ? [] : [VAN_UNAVAILABLE_ERROR]);
}

/** Switches the cart to collection in the chosen store, and continues with the payment step. */
export async function chooseCollectionAndStartPaymentStep(cart: Cart, shopper: Shopper, c: CartContext) {
  const { storeCode, customerName, email, mobileNumber } = await c.req.json<CollectRequest>();
  const store = getAllStores(cart.concept).find(({ code }) => code === storeCode);
  if (!store) return sendError(c, 400, 'ValidationError', 'No such store');
  const collector = { customerName, email, mobileNumber: `+91${mobileNumber.slice(-10)}` };
  const [pincode] = store.city;
  Object.assign(cart, { isCollected: true, pincode, pickupStoreCode: storeCode, collector });
  return startPaymentStep(cart, shopper, c);
}
