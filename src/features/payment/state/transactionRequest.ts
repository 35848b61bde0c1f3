/** What the services are told when a cart is to be paid. Never an amount: they know the cart's. */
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
import { getAppliedBankOfferDetails, getPaymentDetailsReduxState } from './selectors';

/** PAY NOW. */
export const createOrderAction = () => ({ type: WATCH_CREATE_ORDER_REQUEST_SAGA });

type Body = Readonly<Record<string, unknown>>;

/** Empty where the order has no address at all. */
function getEncodedShippingAddress(card: CardForm, state: RootState) {
  const { shippingMethod, homeDelivery } = state.checkout.quickCheckout.shippingDetails;
  const { billingAddresses } = getPaymentDetailsReduxState(state);
  const addressID = homeDelivery.selectedShippingAddressId || billingAddresses.at(-1)?.id;
  if (!shippingMethod || !addressID) return '';
  const isTyped = card.formType !== 'SAVED_CARD';
  return convertObjectToBase64String({
    address: { addressID },
    saveForFeature: String(isTyped && card.formType !== 'EMI' && card.saveCardStatus),
    ...(isTyped && { cardType: card.cardIssuer }),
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

function bankOfferOf(state: RootState) {
  const offer = getAppliedBankOfferDetails(state);
  const { originalTotalPrice } = state.checkout.quickCheckout.cartData;
  return offer.offerKey && { bankOfferDetails: { ...offer, originalTotalPrice } };
}

function cardBody({ formData: card }: PaymentData, state: RootState): Body | undefined {
  if (!card || card.formType === 'EMI') return undefined;
  return {
    encodedBillingAddress: getEncodedShippingAddress(card, state),
    ...(card.formType === 'SAVED_CARD'
      ? { subscriptionId: card.subscriptionId }
      : { subscriptionId: '', cardType: card.cardIssuer, paymentMode: card.cardType }),
    ...bankOfferOf(state),
  };
}

function emiBody({ formData: card }: PaymentData, state: RootState): Body | undefined {
  if (card?.formType !== 'EMI') return undefined;
  return {
    encodedBillingAddress: getEncodedShippingAddress(card, state),
    cardType: card.cardIssuer,
    encodedEMIInfo: getEncodedEmiInfo(card),
  };
}

/** An app on this phone pays; otherwise the shopper's bank asks them by their UPI ID. */
export const isIntentPayment = ({ isIntentFlow, selectedIntentApp }: PaymentData) =>
  !!isIntentFlow && !!selectedIntentApp;

/** The fields, unless one of them is empty. */
const complete = (fields: Body) => (Object.values(fields).every(Boolean) ? fields : undefined);

/** Undefined while something is still to be entered. */
const BODIES: Readonly<
  Partial<Record<PaymentMethod | '', (entered: PaymentData, state: RootState) => Body | undefined>>
> = {
  COD_PAYMENT_MODE: () => ({}),
  PAY_BY_CARD: cardBody,
  EMI: emiBody,
  NET_BANKING: ({ selectedNetBankCode }) => complete({ bankName: selectedNetBankCode }),
  WALLET: ({ selectedWalletCode }) => complete({ walletName: selectedWalletCode }),
  UPI: (entered) =>
    complete(
      isIntentPayment(entered) ? { upiPSP: entered.selectedPaymentCode } : { vpa: entered.selectedUpiCode },
    ),
  BNPL: ({ payLaterType, payLaterMobileNumber }) =>
    complete({ bnplMerchant: payLaterType, bnplPhoneNumber: payLaterMobileNumber }),
};

export function getCreatePaymentTransactionApiRequestData(state: RootState): Body | undefined {
  const { selectedPaymentMethod, paymentData, zeroCostDetails } = getPaymentDetailsReduxState(state);
  const { code: cartId } = state.checkout.quickCheckout.cartData;
  if (zeroCostDetails.enabled) return { cartId };
  const body = BODIES[selectedPaymentMethod]?.(paymentData, state);
  return body && { cartId, ...body };
}

/** For an order that is placed first, and paid with a UPI app or by a code that another phone reads. */
export function getCreatePendingPaymentTransactionApiRequestData(state: RootState): Body | undefined {
  const { selectedPaymentMethod, paymentData } = getPaymentDetailsReduxState(state);
  const { code: cartId } = state.checkout.quickCheckout.cartData;
  if (selectedPaymentMethod === 'UPI') {
    return complete({ cartId, intent: 'true', selectedUpiPSP: paymentData.selectedPaymentCode });
  }
  if (selectedPaymentMethod !== 'QR_CODE') return undefined;
  const cardPaymentInfo = { paymentMode: 'QR_CODE' };
  return { cartId, cardPaymentInfo, isQRCode: true, resendQRCode: false, orderCode: null };
}

export const callPlaceOrderApiAction = () => ({ type: WATCH_PLACE_ORDER_REQUEST_SAGA });
export const callCreatePendingPaymentTransactionApiAction = () => ({
  type: WATCH_CREATE_PENDING_PAYMENT_TRANSACTION_REQUEST_SAGA,
});
export const callQRPaymentStatusApiAction = (payload: { orderCode: string }) => ({
  type: WATCH_QR_PAYMENT_STATUS,
  payload,
});
