/**
 * Handles requests of the web shop's account pages, such as orders and returns. No screen of the app sends them, but
 * the app and the web shop share these actions and their state.
 */
import type { UnknownAction } from 'redux';
import { call, put } from 'typed-redux-saga';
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
import type { RequestActionTypes } from '@/config/createActionTypes';
import { waitForConfiguration } from '@/services/configuration/fetchConfiguration';
import { toApiFailure } from '@/services/http';
import { toList } from '@/services/records';
import { withLoadingState } from '@/services/withCleanup';
import { watch } from '@/services/workers';
import * as web from '../api/webShop';
import {
  type CancellationOrReturnRequest,
  cancelReturnChargesSuccess,
  cancelReturnOrderInit,
  cancelReturnOrderRequest,
  giftCardResendSuccess,
  hideChargesModal,
  showChargesModal,
  showResendSuccess,
} from '../state/orders';
import {
  clearStoreOrders,
  deselectStoreOrder,
  hideStoreOrdersProcessing,
  loadStoreOrdersFailure,
  type StoreOrdersRequest,
  selectStoreOrder,
  setStoreOrders,
  setStoreOrdersError,
  showStoreOrdersProcessing,
} from '../state/storeOrders';

interface WebShopRequestOptions<Query, Response> {
  /** Returns the actions to dispatch after a response. By default, this is only the action that stores the response. */
  getNextActions?: (response: Response, query: Query) => readonly UnknownAction[];
  /** Whether to load the app's configuration after the response. The web shop's order pages need both. */
  needsConfiguration?: boolean;
}

/** Creates a watcher for a request that needs no token. */
const watchWebShopRequest = <Query, Response>(
  types: RequestActionTypes,
  sendRequest: (query: Query) => Promise<Response>,
  options: WebShopRequestOptions<Query, Response> = {},
) => {
  const storeResponse = (response: Response) => [{ type: types.FULFILLED, payload: response }];
  const { getNextActions = storeResponse, needsConfiguration = false } = options;
  return watch<Query>(types.START, 'every', function* handleWebShopRequest({ payload }) {
    try {
      const response = yield* call(sendRequest, payload);
      for (const action of getNextActions(response, payload)) yield* put(action);
      if (needsConfiguration) yield* waitForConfiguration({ concept: BUILD_CONCEPT });
    } catch (error) {
      yield* put({ type: types.REJECTED, payload: toApiFailure(error) });
    }
  });
};

export const watchOrdersPage = watchWebShopRequest(ORDERS_PAGE_REQUEST, web.ordersPageApi, {
  needsConfiguration: true,
});
export const watchOrderDetailsPage = watchWebShopRequest(
  ORDER_DETAILS_PAGE_REQUEST,
  web.orderDetailsPageApi,
  {
    needsConfiguration: true,
  },
);
export const watchCancelReturnOrder = watchWebShopRequest(
  CANCEL_RETURN_ORDER_REQUEST,
  web.sendCancellationOrReturn,
);
/** If a cancellation or return costs something, shows the charge first. Otherwise, requests it immediately. */
export const watchCancelReturnCharges = watchWebShopRequest(
  CANCEL_RETURN_CHARGES_REQUEST,
  web.fetchCancelOrReturnCharges,
  {
    getNextActions: (response, request: CancellationOrReturnRequest) =>
      response.convenienceCharge
        ? [cancelReturnChargesSuccess(response), showChargesModal()]
        : [hideChargesModal(), cancelReturnOrderInit(), cancelReturnOrderRequest(request)],
  },
);
export const watchCreateExchange = watchWebShopRequest(CREATE_EXCHANGE_REQUEST, web.requestExchange);
export const watchGetVariantList = watchWebShopRequest(GET_VARIANT_LIST_REQUEST, web.getVariantListApi);
export const watchGiftCardResend = watchWebShopRequest(GIFT_CARD_RESEND_REQUEST, web.giftCardResendApi, {
  getNextActions: (response) =>
    response.success ? [giftCardResendSuccess(response), showResendSuccess()] : [],
});
export const watchSubscribe = watchWebShopRequest(SUBSCRIBE_MAIL_REQUEST, web.sendNewsletterSubscription);

export const watchOfflineToOnline = watch<StoreOrdersRequest>(
  OFFLINE_TO_ONLINE_START,
  'latest',
  ({ payload }) =>
    withLoadingState(showStoreOrdersProcessing, hideStoreOrdersProcessing, function* handleStoreOrders() {
      try {
        const storeOrders = yield* call(web.fetchStoreOrders, payload);
        if (!storeOrders) return;
        yield* put(deselectStoreOrder());
        yield* put(clearStoreOrders());
        yield* put(setStoreOrders(storeOrders));
        const [firstOrder] = toList(storeOrders.entries);
        if (firstOrder) yield* put(selectStoreOrder(firstOrder));
      } catch (error) {
        const failure = toApiFailure(error, INTERNET_NOT_WORKING);
        yield* put(setStoreOrdersError(failure));
        yield* put(loadStoreOrdersFailure(failure));
      }
    }),
);
