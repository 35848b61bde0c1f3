import { call, put, select } from 'typed-redux-saga';
import { GET_PRICE_PROMOTION } from '@/config/actionTypes';
import { COOKIE_NAME_FOR_GEOSEGMENT } from '@/config/appConstants';
import { getUserSegments } from '@/features/location/state/userSegments';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { readStoredValue } from '@/services/storage';
import { type StartAction, watch } from '@/services/workers';
import { fetchPricePromotion } from '../api/pricePromotion';
import {
  getPricePromotionResponse,
  type PriceRequest,
  pricePromotionFailure,
  pricePromotionSuccess,
} from '../state/offers';

/** Loads the price of a product. When the shopper chooses another size or colour, the previous request is cancelled. */
export const watchPricePromotion = watch(
  GET_PRICE_PROMOTION.START,
  'latest',
  function* handlePricePromotion({
    payload: { code, objectID },
    isBackgroundRefresh,
  }: StartAction<PriceRequest>) {
    const geosegment = yield* call(readStoredValue<string>, COOKIE_NAME_FOR_GEOSEGMENT);
    const segments = yield* select(getUserSegments);
    try {
      const price = yield* requestAsShopper(fetchPricePromotion, { code, geosegment, segments });
      yield* put(pricePromotionSuccess({ ...price, objectID }));
    } catch (error) {
      if (!isBackgroundRefresh) {
        yield* put(pricePromotionFailure(toApiFailure(error)));
        return;
      }
      // After a failed background refresh, the old price stays on the screen.
      const { data: oldPrice } = yield* select(getPricePromotionResponse);
      yield* put(pricePromotionSuccess(oldPrice));
      throw error;
    }
  },
);
