/** What the services are told when a cart is to be paid. Never an amount: they know the cart's. */
import type { RootState } from '@/shell/store/reducers';
import { WATCH_CREATE_ORDER_REQUEST_SAGA } from './actionTypes';
import type { PaymentData, PaymentMethod } from './paymentDetails';
import { getPaymentDetailsReduxState } from './selectors';

type Body = Readonly<Record<string, unknown>>;

/** The fields, unless one that is needed is empty. */
const complete = (fields: Body) => (Object.values(fields).every(Boolean) ? fields : undefined);

/** Undefined while something is still to be entered. */
const BODIES: Readonly<Partial<Record<PaymentMethod | '', (data: PaymentData) => Body | undefined>>> = {
  COD_PAYMENT_MODE: () => ({}),
  NET_BANKING: ({ selectedNetBankCode }) => complete({ bankName: selectedNetBankCode }),
  WALLET: ({ selectedWalletCode }) => complete({ walletName: selectedWalletCode }),
  UPI: (data) =>
    complete(isIntentPayment(data) ? { upiPSP: data.selectedPaymentCode } : { vpa: data.selectedUpiCode }),
  BNPL: ({ payLaterType, payLaterMobileNumber }) =>
    complete({ bnplMerchant: payLaterType, bnplPhoneNumber: payLaterMobileNumber }),
};

/** An app on this phone pays; otherwise the shopper's bank asks them by their UPI ID. */
export const isIntentPayment = ({ isIntentFlow, selectedIntentApp }: PaymentData) =>
  !!isIntentFlow && !!selectedIntentApp;

export function getCreatePaymentTransactionApiRequestData(state: RootState): Body | undefined {
  const { selectedPaymentMethod, paymentData, zeroCostDetails } = getPaymentDetailsReduxState(state);
  const { code: cartId } = state.checkout.quickCheckout.cartData;
  if (zeroCostDetails.enabled) return { cartId };
  const body = BODIES[selectedPaymentMethod]?.(paymentData);
  return body && { cartId, ...body };
}

/** PAY NOW. */
export const createOrderAction = () => ({ type: WATCH_CREATE_ORDER_REQUEST_SAGA });
