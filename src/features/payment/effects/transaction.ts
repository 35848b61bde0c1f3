/** Has the services prepare the payment. What needs no bank is ordered with that. */
import { delay, put, race, type SagaGenerator, select } from 'typed-redux-saga';
import { getCartData } from '@/features/checkout/state/cart';
import { QUICK_CHECKOUT_ERRORS } from '@/services/alerts/errorCodes';
import { handleApiResponseValidationErrors } from '@/services/alerts/handleGenericError';
import { logMoengageEvent } from '@/services/reports/marketing';
import { getMoengagePaymentStatusEventData } from '@/services/reports/orderEventData';
import { askAsShopper } from '@/services/session/shopper';
import { createPaymentTransactionApi } from '../api/transaction';
import { thankYouPageSuccess } from '../state/orderConfirmation';
import { getPaymentDetailsReduxState } from '../state/selectors';
import { type Ending, openConfirmation, tellNotKnown, Unpaid, unpaid } from './endings';
import { getPlacedOrder } from './placedOrder';

const { PAYMENT_TRANSACTION_SAGA, PAYMENT_TRANSACTION_RESPONSE_SAGA } = QUICK_CHECKOUT_ERRORS.PAYMENT;
const { API_RESPONSE_STRUCTURE_INVALID } = PAYMENT_TRANSACTION_SAGA.VALIDATION;
const { COD_ORDER_CODE_MISSING } = PAYMENT_TRANSACTION_RESPONSE_SAGA.VALIDATION;

/** Placing an order takes the services a while, but a phone may wait for an answer for ever. */
const LONGEST = 60000;

/** Paid at the door, or paid for already. */
const complete = (orderCode: string, paymentMethod: string): Ending =>
  function* showOrder() {
    const placed = yield* select(getPlacedOrder, orderCode);
    yield* put(thankYouPageSuccess(placed));
    const cart = yield* select(getCartData);
    const { deliveryAddress } = placed.order;
    logMoengageEvent(
      'EVENT_PAYMENT_STATUS',
      getMoengagePaymentStatusEventData('SUCCESS', orderCode, paymentMethod, cart, deliveryAddress),
    );
    openConfirmation(orderCode, paymentMethod);
  };

export function* createPaymentTransaction(body: object): SagaGenerator<Ending> {
  const { selectedPaymentMethod, zeroCostDetails } = yield* select(getPaymentDetailsReduxState);
  const asked = askAsShopper(createPaymentTransactionApi, body);
  const { answer } = yield* race({ answer: asked, late: delay(LONGEST) });
  // The services may still be at it: a cart that is there says nothing then.
  if (!answer) throw new Unpaid(tellNotKnown);

  const { code } = answer.transaction ?? {};
  const tell = () => handleApiResponseValidationErrors(answer, API_RESPONSE_STRUCTURE_INVALID);
  // The services may take an order whose delivery day is gone. The shopper is told of that all the same.
  if (answer.cartValidationResponse && (!code || tell())) throw new Unpaid(tell, code);

  if (!code) throw unpaid(COD_ORDER_CODE_MISSING);
  return complete(code, zeroCostDetails.enabled ? 'ZERO_COST' : selectedPaymentMethod);
}
