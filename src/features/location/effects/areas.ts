import { put, select } from 'typed-redux-saga';
import { DELIVERY_LOCATION_REQUEST, SAVE_LOCATION_REQUEST } from '@/config/actionTypes';
import { toApiFailure } from '@/services/http';
import { requestAsShopper } from '@/services/session/shopper';
import { createRequestWorker, watch, watchAcrossSessions } from '@/services/workers';
import { fetchAreas, saveLocation } from '../api/areas';
import { deliveryAreasFailure, deliveryAreasSuccess, getDeliveryAreas } from '../state/areas';

const canAlwaysRetry = () => true;

/** Loads the list of areas, unless it is already in the store. The store keeps the list, even when the app restarts. */
export const watchDeliveryAreas = watchAcrossSessions(
  DELIVERY_LOCATION_REQUEST.START,
  'every',
  function* getAreas() {
    if ((yield* select(getDeliveryAreas)).fetched) return;
    try {
      yield* put(deliveryAreasSuccess(yield* requestAsShopper(fetchAreas, {}, canAlwaysRetry)));
    } catch (error) {
      yield* put(deliveryAreasFailure(toApiFailure(error)));
    }
  },
);

export const watchSaveLocation = watch(
  SAVE_LOCATION_REQUEST.START,
  'every',
  createRequestWorker(SAVE_LOCATION_REQUEST, saveLocation),
);
