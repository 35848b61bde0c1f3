/**
 * Creates the request that pays for a cart in a store. It never contains an amount, because the backend knows the
 * cart's total.
 */
import { getCartCodeSelector } from '@/features/checkout/state/cart';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import { PAYTM, PAYU } from '@/features/payment/state/gateways';
import type { PaymentData } from '@/features/payment/state/paymentDetails';
import { getPaymentDetailsReduxState } from '@/features/payment/state/selectors';
import type { RootState } from '@/shell/store/reducers';

export interface OrderRequest {
  /** Whether the order is placed with this request. Otherwise, the request only prepares the payment. */
  isOrderedAtOnce: boolean;
  body: object;
}

function getCardFields({ formData: card }: PaymentData) {
  if (card?.formType === 'SAVED_CARD') return { paymentInfoId: card.paymentInfoId };
  return card && { cardType: card.cardIssuer, paymentMode: card.cardType };
}

/**
 * Returns undefined if stores don't accept the selected payment method, or if the shopper hasn't entered everything
 * yet.
 */
export function getInstoreOrderRequest(state: RootState): OrderRequest | undefined {
  const { selectedPaymentMethod, paymentData, zeroCostDetails, paymentGatewayDetails } =
    getPaymentDetailsReduxState(state);
  const cartId = getCartCodeSelector(state);
  const createOrder = (fields?: object) => ({ isOrderedAtOnce: true, body: { cartId, ...fields } });
  const preparePayment = (fields: object) => ({ isOrderedAtOnce: false, body: { cartId, ...fields } });

  const { paymentProvider } = paymentGatewayDetails;
  if (paymentProvider && zeroCostDetails.enabled) return createOrder();
  if (paymentProvider === PAYTM) return preparePayment({ paymentMode: 'VOID' });
  if (paymentProvider !== PAYU) return undefined;

  switch (selectedPaymentMethod) {
    case 'PAY_BY_CARD': {
      const cardPaymentInfo = getCardFields(paymentData);
      return cardPaymentInfo ? preparePayment({ cardPaymentInfo }) : undefined;
    }
    case 'NET_BANKING':
      return createOrder({ paymentMode: 'NET_BANKING', bankName: paymentData.selectedNetBankCode ?? '' });
    case 'WALLET':
      return createOrder({ paymentMode: 'WALLET', walletName: paymentData.selectedWalletCode ?? '' });
    case 'UPI': {
      const { selectedPaymentCode: upiApp = '', selectedUpiCode: upiId = '' } = paymentData;
      const { instoreUpiIntentEnabled } = getQuickCheckoutReactConfigData(state).common;
      const isPaidInUpiApp = instoreUpiIntentEnabled && upiApp !== 'Others';
      return isPaidInUpiApp
        ? preparePayment({ intent: 'true', paymentMode: 'UPI', selectedUpiPSP: upiApp })
        : createOrder({ paymentMode: 'UPI', vpa: upiId });
    }
    default:
      return undefined;
  }
}
