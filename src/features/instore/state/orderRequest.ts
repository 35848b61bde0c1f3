/** What a store is asked when the shopper pays. Never an amount: it knows the cart's. */
import { getCartCodeSelector } from '@/features/checkout/state/cart';
import { getQuickCheckoutReactConfigData } from '@/features/payment/state/configuration';
import { PAYTM, PAYU } from '@/features/payment/state/gateways';
import type { PaymentData } from '@/features/payment/state/paymentDetails';
import { getPaymentDetailsReduxState } from '@/features/payment/state/selectors';
import type { RootState } from '@/shell/store/reducers';

export interface OrderRequest {
  /** The order is placed at once. Otherwise its payment is prepared first. */
  isOrderedAtOnce: boolean;
  body: object;
}

function getCardFields({ formData: card }: PaymentData) {
  if (card?.formType === 'SAVED_CARD') return { paymentInfoId: card.paymentInfoId };
  return card && { cardType: card.cardIssuer, paymentMode: card.cardType };
}

/** Undefined: the store takes no such payment, or something is still to be entered. */
export function getInstoreOrderRequest(state: RootState): OrderRequest | undefined {
  const { selectedPaymentMethod, paymentData, zeroCostDetails, paymentGatewayDetails } =
    getPaymentDetailsReduxState(state);
  const cartId = getCartCodeSelector(state);
  const place = (fields?: object) => ({ isPlaced: true, body: { cartId, ...fields } });
  const prepare = (fields: object) => ({ isPlaced: false, body: { cartId, ...fields } });

  const { paymentProvider } = paymentGatewayDetails;
  if (paymentProvider && zeroCostDetails.enabled) return place();
  if (paymentProvider === PAYTM) return prepare({ paymentMode: 'VOID' });
  if (paymentProvider !== PAYU) return undefined;

  const { selectedNetBankCode = '', selectedWalletCode = '', selectedUpiCode = '' } = paymentData;
  const { selectedPaymentCode: app = '' } = paymentData;
  switch (selectedPaymentMethod) {
    case 'PAY_BY_CARD': {
      const cardPaymentInfo = getCardFields(paymentData);
      return cardPaymentInfo ? prepare({ cardPaymentInfo }) : undefined;
    }
    case 'NET_BANKING':
      return place({ paymentMode: 'NET_BANKING', bankName: selectedNetBankCode });
    case 'WALLET':
      return place({ paymentMode: 'WALLET', walletName: selectedWalletCode });
    case 'UPI': {
      const isByApp =
        getQuickCheckoutReactConfigData(state).common.instoreUpiIntentEnabled && app !== 'Others';
      return isByApp
        ? prepare({ intent: 'true', paymentMode: 'UPI', selectedUpiPSP: app })
        : place({ paymentMode: 'UPI', vpa: selectedUpiCode });
    }
    default:
      return undefined;
  }
}
