/** Workers for the web shop's account pages, such as orders and returns. The app has no screen that uses them. */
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

interface WebRequestOptions<Query, Response> {
  /** Returns the actions to dispatch after a response. By default, the response is stored. */
  getNextActions?: (response: Response, query: Query) => readonly UnknownAction[];
  needsConfiguration?: boolean;
}

/** Creates a watcher for a request that needs no token. */
const watchWebRequest = <Query, Response>(
  group: RequestGroup,
  send: (query: Query) => Promise<Response>,
  options: WebRequestOptions<Query, Response> = {},
) => {
  const storeResponse = (response: Response) => [{ type: group.FULFILLED, payload: response }];
  const { getNextActions = storeResponse, needsConfiguration = false } = options;
  return watch<Query>(group.START, 'every', function* handleWebRequest({ payload }) {
    try {
      const response = yield* call(send, payload);
      for (const action of getNextActions(response, payload)) yield* put(action);
      if (needsConfiguration) yield* ensureConfiguration({ concept: BUILD_CONCEPT });
    } catch (error) {
      yield* put({ type: group.REJECTED, payload: toApiFailure(error) });
    }
  });
};

export const watchOrdersPage = watchWebRequest(ORDERS_PAGE_REQUEST, web.ordersPageApi, {
  needsConfiguration: true,
});
export const watchOrderDetailsPage = watchWebRequest(ORDER_DETAILS_PAGE_REQUEST, web.orderDetailsPageApi, {
  needsConfiguration: true,
});
export const watchCancelReturnOrder = watchWebRequest(CANCEL_RETURN_ORDER_REQUEST, web.cancelReturnOrderApi);
/** Shows the charges of a cancellation or return first. If it's free, it is requested immediately. */
export const watchCancelReturnCharges = watchWebRequest(
  CANCEL_RETURN_CHARGES_REQUEST,
  web.cancelReturnChargesApi,
  {
    getNextActions: (response, request: CancelReturnRequest) =>
      response.convenienceCharge
        ? [cancelReturnChargesSuccess(response), showChargesModal()]
        : [hideChargesModal(), cancelReturnOrderInit(), cancelReturnOrderRequest(request)],
  },
);
export const watchCreateExchange = watchWebRequest(CREATE_EXCHANGE_REQUEST, web.createExchangeApi);
export const watchGetVariantList = watchWebRequest(GET_VARIANT_LIST_REQUEST, web.getVariantListApi);
export const watchGiftCardResend = watchWebRequest(GIFT_CARD_RESEND_REQUEST, web.giftCardResendApi, {
  getNextActions: (response) =>
    response.success ? [giftCardResendSuccess(response), showResendSuccess()] : [],
});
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
          const storeOrders = yield* call(web.offlineToOnlineOrderDetailsApi, payload);
          if (!storeOrders) return;
          yield* put(clearOfflineToOnlineSelectedOrder());
          yield* put(getOfflineToOnlineOrderDataReset());
          yield* put(getOfflineToOnlineOrderDataSuccess(storeOrders));
          const [firstOrder] = toList(storeOrders.entries);
          if (firstOrder) yield* put(addOfflineToOnlineSelectedOrder(firstOrder));
        } catch (error) {
          const failure = toApiFailure(error, INTERNET_NOT_WORKING);
          yield* put(getOfflineToOnlineOrderDataFailure(failure));
          yield* put(offlineToOnlineFailure(failure));
        }
      },
    ),
);
