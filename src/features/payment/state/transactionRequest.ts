/**
 * Creates the bodies of the requests that order and pay a cart. They never contain an amount, because the backend knows
 * the cart's total.
 */
import { convertObjectToBase64String } from '@/services/encoding';
import type { RootState } from '@/shell/store/reducers';
import {
  WATCH_CREATE_ORDER_REQUEST_SAGA,
  WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
  WATCH_PLACE_ORDER_REQUEST_SAGA,
  WATCH_QR_PAYMENT_STATUS,
} from './actionTypes';
import type { CardForm, EmiDurationDetails } from './cardForm';
import type { PaymentData, PaymentMethod } from './paymentDetails';
import { getAppliedBankOfferDetails, getPaymentDetails } from './selectors';

/** Starts the order and its payment after a tap on PAY NOW. */
export const createOrderAction = () => ({ type: WATCH_CREATE_ORDER_REQUEST_SAGA });

type RequestBody = Readonly<Record<string, unknown>>;

/**
 * Encodes the shipping address and whether to save the card. The shopper enters no billing address, so the shipping
 * address takes its place. Returns an empty text if the order has no address.
 */
function getEncodedBillingInfo(card: CardForm, state: RootState) {
  const { shippingMethod, homeDelivery } = state.checkout.quickCheckout.shippingDetails;
  const { billingAddresses } = getPaymentDetails(state);
  // An order that the shopper collects may have no shipping address. The last billing address then takes its place.
  const addressID = homeDelivery.selectedShippingAddressId || billingAddresses.at(-1)?.id;
  if (!shippingMethod || !addressID) return '';
  if (card.formType === 'SAVED_CARD') {
    return convertObjectToBase64String({ address: { addressID }, saveForFeature: 'false' });
  }
  const mustSaveCard = card.formType !== 'EMI' && card.saveCardStatus;
  return convertObjectToBase64String({
    address: { addressID },
    saveForFeature: String(mustSaveCard),
    cardType: card.cardIssuer,
  });
}

const getEncodedEmiInfo = (plan: EmiDurationDetails) =>
  convertObjectToBase64String({
    bankName: plan.bankName,
    bankIdentifier: plan.bankIdentifier,
    installmentPlanId: plan.installmentPlanId,
    rateOfInterest: plan.rateOfInterest,
    tenure: plan.tenure,
    installmentAmount: plan.installmentAmount,
    installmentTotalAmount: plan.installmentTotalAmount,
  });

function createBankOfferFields(state: RootState) {
  const offer = getAppliedBankOfferDetails(state);
  if (!offer.offerKey) return {};
  const { originalTotalPrice } = state.checkout.quickCheckout.cartData;
  return { bankOfferDetails: { ...offer, originalTotalPrice } };
}

function createCardBody({ formData: card }: PaymentData, state: RootState): RequestBody | undefined {
  if (!card || card.formType === 'EMI') return undefined;
  // The backend calls the card's network `cardType`, and the distinction between credit and debit `paymentMode`.
  return {
    encodedBillingAddress: getEncodedBillingInfo(card, state),
    ...(card.formType === 'SAVED_CARD'
      ? { subscriptionId: card.subscriptionId }
      : { subscriptionId: '', cardType: card.cardIssuer, paymentMode: card.cardType }),
    ...createBankOfferFields(state),
  };
}

function createEmiBody({ formData: card }: PaymentData, state: RootState): RequestBody | undefined {
  if (card?.formType !== 'EMI') return undefined;
  return {
    encodedBillingAddress: getEncodedBillingInfo(card, state),
    cardType: card.cardIssuer,
    encodedEMIInfo: getEncodedEmiInfo(card),
  };
}

/** Returns true if the shopper pays with a UPI app on this phone. Otherwise they have typed their UPI ID. */
export const isUpiAppPayment = ({ isIntentFlow, selectedIntentApp }: PaymentData) =>
  !!isIntentFlow && !!selectedIntentApp;

/** Returns the fields, or undefined if one of them is empty. */
const getBodyIfComplete = (fields: RequestBody) =>
  Object.values(fields).every(Boolean) ? fields : undefined;

/**
 * Functions that create the request body for a payment method. They return undefined if the shopper hasn't entered
 * everything.
 */
const BODY_CREATORS: Readonly<
  Partial<Record<PaymentMethod | '', (paymentData: PaymentData, state: RootState) => RequestBody | undefined>>
> = {
  COD_PAYMENT_MODE: () => ({}),
  PAY_BY_CARD: createCardBody,
  EMI: createEmiBody,
  NET_BANKING: ({ selectedNetBankCode }) => getBodyIfComplete({ bankName: selectedNetBankCode }),
  WALLET: ({ selectedWalletCode }) => getBodyIfComplete({ walletName: selectedWalletCode }),
  UPI: (entered) => {
    if (isUpiAppPayment(entered)) return getBodyIfComplete({ upiPSP: entered.selectedPaymentCode });
    return getBodyIfComplete({ vpa: entered.selectedUpiCode });
  },
  BNPL: ({ payLaterType, payLaterMobileNumber }) =>
    getBodyIfComplete({ bnplMerchant: payLaterType, bnplPhoneNumber: payLaterMobileNumber }),
};

/**
 * Creates the request body for the selected payment method. Returns undefined if the shopper hasn't entered everything.
 */
export function createOrderBody(state: RootState): RequestBody | undefined {
  const { selectedPaymentMethod, paymentData, zeroCostDetails } = getPaymentDetails(state);
  const { code: cartId } = state.checkout.quickCheckout.cartData;
  if (zeroCostDetails.enabled) return { cartId };
  const body = BODY_CREATORS[selectedPaymentMethod]?.(paymentData, state);
  return body && { cartId, ...body };
}

/** Creates the body for an order that is placed before it is paid: with a UPI app, or by scanning a QR code. */
export function createPendingOrderBody(state: RootState): RequestBody | undefined {
  const { selectedPaymentMethod, paymentData } = getPaymentDetails(state);
  const { code: cartId } = state.checkout.quickCheckout.cartData;
  if (selectedPaymentMethod === 'UPI') {
    return getBodyIfComplete({ cartId, intent: 'true', selectedUpiPSP: paymentData.selectedPaymentCode });
  }
  if (selectedPaymentMethod !== 'QR_CODE') return undefined;
  const cardPaymentInfo = { paymentMode: 'QR_CODE' };
  return { cartId, cardPaymentInfo, isQRCode: true, resendQRCode: false, orderCode: null };
}

export const placeOrderAction = () => ({ type: WATCH_PLACE_ORDER_REQUEST_SAGA });
export const createPendingOrderAction = () => ({
  type: WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
});
export const waitForQrPaymentAction = (payload: { orderCode: string }) => ({
  type: WATCH_QR_PAYMENT_STATUS,
  payload,
});

/** Names under which the web shop uses this code. */
export {
  createOrderBody as getCreatePaymentTransactionApiRequestData,
  createPendingOrderAction as callCreatePendingPaymentTransactionApiAction,
  createPendingOrderBody as getCreatePendingPaymentTransactionApiRequestData,
  getEncodedBillingInfo as getEncodedShippingAddress,
  placeOrderAction as callPlaceOrderApiAction,
  waitForQrPaymentAction as callQRPaymentStatusApiAction,
};
