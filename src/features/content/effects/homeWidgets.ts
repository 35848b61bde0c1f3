import {
  LIVE_ORDER_STATUS,
  ONE_CLICK_CHECKOUT_REQUEST,
  SEGMENTATION_BANNER_REQUEST,
} from '@/config/actionTypes';
import type { RequestActionTypes } from '@/config/createActionTypes';
import type { Shopper } from '@/services/session/shopper';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { fetchBasketSummary, fetchLiveOrder, fetchSegmentationBanner } from '../api/homeWidgets';

/**
 * Creates the watcher of a home page widget, which loads its data at each visit. A new request or a reset cancels the
 * previous request, because its response may be outdated.
 */
const createWidgetWatcher = <Query, Data>(
  types: RequestActionTypes & { readonly RESET: string },
  fetchData: (query: Query, shopper: Shopper) => Promise<Data>,
) => watch(types.START, 'latest', cancelOn(types.RESET, createRequestWorker(types, fetchData)));

export const watchBasketSummary = createWidgetWatcher(ONE_CLICK_CHECKOUT_REQUEST, fetchBasketSummary);
export const watchLiveOrderStatus = createWidgetWatcher(LIVE_ORDER_STATUS, fetchLiveOrder);
export const watchSegmentationBanner = createWidgetWatcher(
  SEGMENTATION_BANNER_REQUEST,
  fetchSegmentationBanner,
);

/** Names under which the web shop uses this code. */
export { watchBasketSummary as watchOneClickCheckoutRequest };
