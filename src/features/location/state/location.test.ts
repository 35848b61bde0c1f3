import { toApiFailure } from '@/services/http';
import { getStateAfter, type Transition } from '../../../../jest/state';
import { getUserAddressesState, userAddressesInit, userAddressesSuccess } from './addresses';
import { deliveryAreasFailure, getDeliveryAreas } from './areas';
import {
  changeLocationInit,
  changeLocationSuccess,
  clearLocationError,
  getDeliveryLocation,
  getLocationError,
  resetDeliveryLocation,
  setLocationError,
} from './deliveryLocation';
import { getLocationDrawer, hideLocationDrawer, showLocationDrawer } from './drawer';
import {
  getPinDetailsResponse,
  pinDetailsFailure,
  pinDetailsInit,
  pinDetailsReset,
  setPincodeCheckProduct,
} from './pinDetails';

const pune = { city: 'Pune', pincode: '411001' };
const found = changeLocationSuccess(pune);
const notServed = { errorMessage: 'not served' };
const refused = setLocationError(notServed);
const noConnection = toApiFailure(new Error());

test.each<Transition>([
  [
    'the old city stays if the new location is rejected',
    [found, changeLocationInit(), refused],
    getDeliveryLocation,
    pune,
  ],
  [
    "a newly found location doesn't remove the previous error message",
    [refused, changeLocationInit(), found],
    getLocationError,
    notServed,
  ],
  [
    'removing the error message keeps the city',
    [found, refused, clearLocationError()],
    (state) => state.personalisation.geoSegmentData,
    { data: pune, errorForUi: {}, fetching: false, fetched: true, error: false },
  ],
  [
    'a reset removes the city and the error message',
    [found, refused, resetDeliveryLocation()],
    (state) => state.personalisation.geoSegmentData,
    { data: {}, errorForUi: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'the saved addresses are removed as soon as they are requested again',
    [userAddressesSuccess({ addresses: [{ id: '1' }] }), userAddressesInit()],
    (state) => getUserAddressesState(state).data,
    {},
  ],
  [
    'closing the drawer removes its data',
    [showLocationDrawer('PERSONALISATION_SHOW_MODAL', {}), hideLocationDrawer()],
    getLocationDrawer,
    { show: false, type: null, data: null },
  ],
  [
    'a new pincode check keeps the id of the product that was checked before',
    [setPincodeCheckProduct({ previousPid: '7' }), pinDetailsInit(), pinDetailsFailure({ message: 'no' })],
    getPinDetailsResponse,
    { data: {}, fetching: false, fetched: true, error: { message: 'no' }, previousPid: '7' },
  ],
  [
    'a reset removes this product id, so that the product page checks the pincode again',
    [setPincodeCheckProduct({ previousPid: '7' }), pinDetailsReset()],
    (state) => getPinDetailsResponse(state).previousPid,
    '',
  ],
  [
    "the list of areas is empty if it can't be loaded",
    [deliveryAreasFailure(noConnection)],
    getDeliveryAreas,
    { data: [], fetching: false, fetched: true, error: noConnection },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(getStateAfter(...actions))).toEqual(expected);
});
