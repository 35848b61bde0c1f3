/**
 * Creates the request that pays for a cart in a store. It never contains an amount, because the backend knows the
 * cart's total.
 */
import { getCheckoutCartId } from '@/features/checkout/state/cart';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import { PAYTM, PAYU } from '@/features/payment/state/gateways';
import type { PaymentData } from '@/features/payment/state/paymentDetails';
import { getPaymentDetails } from '@/features/payment/state/selectors';
import type { RootState } from '@/shell/store/reducers';

export interface CheckoutRequest {
  /** Whether this request places the order. Otherwise, it only starts the payment, and the order follows once it's paid. */
  placesOrder: boolean;
  body: object;
}

function getCardPaymentInfo({ formData: card }: PaymentData) {
  if (!card) return undefined;
  if (card.formType === 'SAVED_CARD') return { paymentInfoId: card.paymentInfoId };
  // The backend uses the name `cardType` for the network, such as "visa".
  const { cardIssuer: network, cardType: creditOrDebit } = card;
  return { cardType: network, paymentMode: creditOrDebit };
}

/**
 * Returns undefined if stores don't accept the selected payment method, or if the shopper hasn't entered everything
 * yet.
 */
export function getInstoreCheckoutRequest(state: RootState): CheckoutRequest | undefined {
  const { selectedPaymentMethod, paymentData, zeroCostDetails, paymentGatewayDetails } =
    getPaymentDetails(state);
  const cartId = getCheckoutCartId(state);
  // The backend places the order at once, or only after the shopper has paid, depending on the payment method.
  const createOrderRequest = (fields?: object) => ({ placesOrder: true, body: { cartId, ...fields } });
  const createPaymentRequest = (fields: object) => ({ placesOrder: false, body: { cartId, ...fields } });

  const { paymentProvider } = paymentGatewayDetails;
  const isNothingLeftToPay = zeroCostDetails.enabled;
  if (paymentProvider && isNothingLeftToPay) return createOrderRequest();
  // The shopper chooses the payment method on Paytm's own page.
  if (paymentProvider === PAYTM) return createPaymentRequest({ paymentMode: 'VOID' });
  if (paymentProvider !== PAYU) return undefined;

  switch (selectedPaymentMethod) {
    case 'PAY_BY_CARD': {
      const cardPaymentInfo = getCardPaymentInfo(paymentData);
      return cardPaymentInfo ? createPaymentRequest({ cardPaymentInfo }) : undefined;
    }
    case 'NET_BANKING':
      return createOrderRequest({
        paymentMode: 'NET_BANKING',
        bankName: paymentData.selectedNetBankCode ?? '',
      });
    case 'WALLET':
      return createOrderRequest({ paymentMode: 'WALLET', walletName: paymentData.selectedWalletCode ?? '' });
    case 'UPI': {
      const { selectedPaymentCode: upiApp = '', selectedUpiCode: upiId = '' } = paymentData;
      const { instoreUpiIntentEnabled } = getQuickCheckoutReactConfigData(state).common;
      const isPaidInUpiApp = instoreUpiIntentEnabled && upiApp !== 'Others';
      return isPaidInUpiApp
        ? createPaymentRequest({ intent: 'true', paymentMode: 'UPI', selectedUpiPSP: upiApp })
        : createOrderRequest({ paymentMode: 'UPI', vpa: upiId });
    }
    default:
      return undefined;
  }
}
