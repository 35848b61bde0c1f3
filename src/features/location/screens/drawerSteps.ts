/** What the drawer tells the store and the workers. */
import type { UnknownAction } from 'redux';
import { hideBasketProcessing, showBasketProcessing } from '@/features/basket/state/page';
import {
  type LocationType,
  resetUserSelectedData,
  setUserSelectedLocationType,
} from '../state/chosenLocation';
import {
  hidePersonalisationDrawer,
  resetUserStepData,
  setUserStepData,
  showPersonalisationDrawer,
} from '../state/drawer';
import {
  type GeoSegmentRequest,
  personalisationGetGeoSegment,
  personalisationGetGeoSegmentInit,
  personalisationGetGeoSegmentUiErrorReset,
} from '../state/geoSegment';

/** A refusal is not spoken of again, nor is the place that was refused. */
const forgetRefusal = [personalisationGetGeoSegmentUiErrorReset(), resetUserSelectedData()];

export const openDrawer = [...forgetRefusal, showPersonalisationDrawer('PERSONALISATION_SHOW_MODAL', {})];
export const closeDrawer = [hidePersonalisationDrawer(), resetUserStepData(), hideBasketProcessing()];
export const showWays = [...forgetRefusal, resetUserStepData()];
export const showPincodeForm = [
  ...forgetRefusal,
  setUserStepData({ userSelectedLocationType: 'pincode', userActiveStepForUi: 2 }),
];

export const choose = (type: LocationType, request: GeoSegmentRequest, ...details: UnknownAction[]) => [
  ...forgetRefusal,
  showBasketProcessing(),
  setUserSelectedLocationType(type),
  ...details,
  personalisationGetGeoSegmentInit(),
  personalisationGetGeoSegment(request),
];
