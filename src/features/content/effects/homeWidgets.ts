import type { RequestGroup } from '@/config/actionGroup';
import {
  LIVE_ORDER_STATUS,
  ONE_CLICK_CHECKOUT_REQUEST,
  SEGMENTATION_BANNER_REQUEST,
} from '@/config/actionTypes';
import type { Shopper } from '@/services/session/shopper';
import { cancelOn, createRequestWorker, watch } from '@/services/workers';
import { getLiveOrderStatusApi, getOneClickCheckoutApi, segmentationBannerApi } from '../api/homeWidgets';

/** Every visit asks anew: an answer to an earlier one, or from before the reset, is no longer true. */
const createWidgetWatcher = <Query, Data>(
  group: RequestGroup & { readonly RESET: string },
  ask: (query: Query, shopper: Shopper) => Promise<Data>,
) => watch(group.START, 'latest', cancelOn(group.RESET, createRequestWorker(group, ask)));

export const watchOneClickCheckoutRequest = createWidgetWatcher(ONE_CLICK_CHECKOUT_REQUEST, getOneClickCheckoutApi);
export const watchLiveOrderStatus = createWidgetWatcher(LIVE_ORDER_STATUS, getLiveOrderStatusApi);
export const watchSegmentationBanner = createWidgetWatcher(SEGMENTATION_BANNER_REQUEST, segmentationBannerApi);
