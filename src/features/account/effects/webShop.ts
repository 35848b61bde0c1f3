/** The web shop's account pages: orders, what follows them, and two forms. No phone screen starts these. */
import type { UnknownAction } from 'redux';
import { call, put } from 'typed-redux-saga';
import type { RequestGroup } from '@/config/actionGroup';
import {
  CANCEL_RETURN_CHARGES_REQUEST,
  CANCEL_RETURN_ORDER_REQUEST,
  CREATE_EXCHANGE_REQUEST,
  GET_VARIANT_LIST_REQUEST,
  GIFT_CARD_RESEND_REQUEST,
  OFFLINE_TO_ONLINE_START,
  ORDER_DETAILS_PAGE_REQUEST,
  ORDERS_PAGE_REQUEST,
  SUBSCRIBE_MAIL_REQUEST,
} from '@/config/actionTypes';
import { INTERNET_NOT_WORKING } from '@/config/appConstants';
import { BUILD_CONCEPT } from '@/config/build';
import { ensureConfiguration } from '@/services/configuration/fetchConfiguration';
import { toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import { withLoadingState } from '@/services/withCleanup';
import { watch } from '@/services/workers';
import * as web from '../api/webShop';
import {
  type CancelReturnRequest,
  cancelReturnChargesSuccess,
  cancelReturnOrderInit,
  cancelReturnOrderRequest,
  giftCardResendSuccess,
  hideChargesModal,
  showChargesModal,
  showResendSuccess,
} from '../state/orders';
import {
  addOfflineToOnlineSelectedOrder,
  clearOfflineToOnlineSelectedOrder,
  getOfflineToOnlineOrderDataFailure,
  getOfflineToOnlineOrderDataReset,
  getOfflineToOnlineOrderDataSuccess,
  hideOfflineToOnlineProcessing,
  offlineToOnlineFailure,
  type StoreOrdersRequest,
  showOfflineToOnlineProcessing,
} from '../state/storeOrders';

/** Carries no token, so none is renewed. `next` says what follows an answer, where that is more than storing it. */
const watchWebRequest = <Query, Answer>(
  group: RequestGroup,
  ask: (query: Query) => Promise<Answer>,
  next: (answer: Answer, query: Query) => readonly UnknownAction[] = (answer) => [
    { type: group.FULFILLED, payload: answer },
  ],
  needsConfiguration = false,
) =>
  watch<Query>(group.START, 'every', function* askWeb({ payload }) {
    try {
      const answer = yield* call(ask, payload);
      for (const action of next(answer, payload)) yield* put(action);
      if (needsConfiguration) yield* ensureConfiguration({ concept: BUILD_CONCEPT });
    } catch (error) {
      yield* put({ type: group.REJECTED, payload: toApiFailure(error) });
    }
  });

export const watchOrdersPage = watchWebRequest(ORDERS_PAGE_REQUEST, web.ordersPageApi, undefined, true);
export const watchOrderDetailsPage = watchWebRequest(
  ORDER_DETAILS_PAGE_REQUEST,
  web.orderDetailsPageApi,
  undefined,
  true,
);
export const watchCancelReturnOrder = watchWebRequest(CANCEL_RETURN_ORDER_REQUEST, web.cancelReturnOrderApi);
/** What costs something is shown first; what is free happens at once. */
export const watchCancelReturnCharges = watchWebRequest(
  CANCEL_RETURN_CHARGES_REQUEST,
  web.cancelReturnChargesApi,
  (answer, asked: CancelReturnRequest) =>
    answer.convenienceCharge
      ? [cancelReturnChargesSuccess(answer), showChargesModal()]
      : [hideChargesModal(), cancelReturnOrderInit(), cancelReturnOrderRequest(asked)],
);
export const watchCreateExchange = watchWebRequest(CREATE_EXCHANGE_REQUEST, web.createExchangeApi);
export const watchGetVariantList = watchWebRequest(GET_VARIANT_LIST_REQUEST, web.getVariantListApi);
export const watchGiftCardResend = watchWebRequest(
  GIFT_CARD_RESEND_REQUEST,
  web.giftCardResendApi,
  (answer) => (answer.success ? [giftCardResendSuccess(answer), showResendSuccess()] : []),
);
export const watchSubscribe = watchWebRequest(SUBSCRIBE_MAIL_REQUEST, web.subscribeMail);

export const watchOfflineToOnline = watch<StoreOrdersRequest>(
  OFFLINE_TO_ONLINE_START,
  'latest',
  ({ payload }) =>
    withLoadingState(
      showOfflineToOnlineProcessing,
      hideOfflineToOnlineProcessing,
      function* handleOfflineToOnline() {
        try {
          const answer = yield* call(web.offlineToOnlineOrderDetailsApi, payload);
          if (!answer) return;
          yield* put(clearOfflineToOnlineSelectedOrder());
          yield* put(getOfflineToOnlineOrderDataReset());
          yield* put(getOfflineToOnlineOrderDataSuccess(answer));
          const [first] = toList(answer.entries);
          if (first) yield* put(addOfflineToOnlineSelectedOrder(first));
        } catch (error) {
          const failure = toApiFailure(error, INTERNET_NOT_WORKING);
          yield* put(getOfflineToOnlineOrderDataFailure(failure));
          yield* put(offlineToOnlineFailure(failure));
        }
      },
    ),
);
