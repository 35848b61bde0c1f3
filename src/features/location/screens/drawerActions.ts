/** Actions that the drawer for the delivery location dispatches. */
import type { UnknownAction } from 'redux';
import { hideBasketProcessing, showBasketProcessing } from '@/features/basket/state/page';
import { type LocationType, resetChosenLocation, setChosenLocationType } from '../state/chosenLocation';
import {
  type ChangeLocationRequest,
  changeLocation,
  changeLocationInit,
  clearLocationError,
} from '../state/deliveryLocation';
import {
  hideLocationDrawer,
  resetLocationDrawerData,
  setLocationDrawerData,
  showLocationDrawer,
} from '../state/drawer';

/** Actions that remove the last error and the location that has caused it. */
const clearErrorActions = [clearLocationError(), resetChosenLocation()];

export const openDrawerActions = [...clearErrorActions, showLocationDrawer('PERSONALISATION_SHOW_MODAL', {})];
export const closeDrawerActions = [hideLocationDrawer(), resetLocationDrawerData(), hideBasketProcessing()];
export const showLocationTypesActions = [...clearErrorActions, resetLocationDrawerData()];
export const showPincodeFormActions = [
  ...clearErrorActions,
  setLocationDrawerData({ userSelectedLocationType: 'pincode', userActiveStepForUi: 2 }),
];

/**
 * Creates the actions that choose a location and look it up. `storeChoiceActions` store the chosen pincode or address.
 */
export const createChooseLocationActions = (
  type: LocationType,
  request: ChangeLocationRequest,
  ...storeChoiceActions: UnknownAction[]
) => [
  ...clearErrorActions,
  // If the drawer is open in the basket, the shopper can't change the old items until the new location is known.
  showBasketProcessing(),
  setChosenLocationType(type),
  ...storeChoiceActions,
  changeLocationInit(),
  changeLocation(request),
];
