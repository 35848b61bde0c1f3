import { put, select } from 'typed-redux-saga';
import { DELIVERY_LOCATION_REQUEST, SAVE_LOCATION_REQUEST } from '@/config/actionTypes';
import { failureOf } from '@/services/http';
import { askAsShopper } from '@/services/session/shopper';
import { requestWorker, watch, watchForAnyone } from '@/services/workers';
import { areaAndRegionApi, saveLocationApi } from '../api/areas';
import {
  deliveryLocationRequestFailure,
  deliveryLocationRequestSuccess,
  getDeliveryLocations,
} from '../state/areas';

const always = () => true;

/** The list is kept over a restart, so an installation asks for it once. */
export const watchDeliveryLocations = watchForAnyone(
  DELIVERY_LOCATION_REQUEST.START,
  'every',
  function* getAreas() {
    if ((yield* select(getDeliveryLocations)).fetched) return;
    try {
      yield* put(deliveryLocationRequestSuccess(yield* askAsShopper(areaAndRegionApi, {}, always)));
    } catch (error) {
      yield* put(deliveryLocationRequestFailure(failureOf(error)));
    }
  },
);

export const watchSaveLocation = watch(
  SAVE_LOCATION_REQUEST.START,
  'every',
  requestWorker(SAVE_LOCATION_REQUEST, saveLocationApi),
);
