/** Actions that the drawer for the delivery location dispatches. */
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

/** Actions that remove the last error and the location that has caused it. */
const clearErrorActions = [personalisationGetGeoSegmentUiErrorReset(), resetUserSelectedData()];

export const openDrawerActions = [
  ...clearErrorActions,
  showPersonalisationDrawer('PERSONALISATION_SHOW_MODAL', {}),
];
export const closeDrawerActions = [hidePersonalisationDrawer(), resetUserStepData(), hideBasketProcessing()];
export const showLocationTypesActions = [...clearErrorActions, resetUserStepData()];
export const showPincodeFormActions = [
  ...clearErrorActions,
  setUserStepData({ userSelectedLocationType: 'pincode', userActiveStepForUi: 2 }),
];

/**
 * Creates the actions that choose a location and look it up. `storeChoiceActions` store the chosen pincode or address.
 */
export const createChooseLocationActions = (
  type: LocationType,
  request: GeoSegmentRequest,
  ...storeChoiceActions: UnknownAction[]
) => [
  ...clearErrorActions,
  // If the drawer is open in the basket, the shopper can't change the old items until the new location is known.
  showBasketProcessing(),
  setUserSelectedLocationType(type),
  ...storeChoiceActions,
  personalisationGetGeoSegmentInit(),
  personalisationGetGeoSegment(request),
];
