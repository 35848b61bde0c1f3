import { toApiFailure } from '@/services/http';
import { getStateAfter, type Transition } from '../../../../jest/state';
import { getUserAddressesData, userAddressesInit, userAddressesSuccess } from './addresses';
import { deliveryLocationRequestFailure, getDeliveryLocations } from './areas';
import { getModalData, hidePersonalisationDrawer, showPersonalisationDrawer } from './drawer';
import {
  getGeoSegmentApiErrorResponseDataForUi,
  getGeoSegmentApiResponseData,
  personalisationGetGeoSegmentErrorForUi,
  personalisationGetGeoSegmentInit,
  personalisationGetGeoSegmentSuccess,
  personalisationGetGeoSegmentUiErrorReset,
  resetPersonalisationGetGeoSegmentState,
} from './geoSegment';
import {
  getPinDetailsReducerData,
  pinDetailsFailure,
  pinDetailsInit,
  pinDetailsReset,
  setPreviousPidForPinDetails,
} from './pinDetails';

const pune = { city: 'Pune', pincode: '411001' };
const found = personalisationGetGeoSegmentSuccess(pune);
const notServed = { errorMessage: 'not served' };
const refused = personalisationGetGeoSegmentErrorForUi(notServed);
const noConnection = toApiFailure(new Error());

test.each<Transition>([
  [
    'the old city stays if the new location is rejected',
    [found, personalisationGetGeoSegmentInit(), refused],
    getGeoSegmentApiResponseData,
    pune,
  ],
  [
    "a newly found location doesn't remove the previous error message",
    [refused, personalisationGetGeoSegmentInit(), found],
    getGeoSegmentApiErrorResponseDataForUi,
    notServed,
  ],
  [
    'removing the error message keeps the city',
    [found, refused, personalisationGetGeoSegmentUiErrorReset()],
    (state) => state.personalisation.geoSegmentData,
    { data: pune, errorForUi: {}, fetching: false, fetched: true, error: false },
  ],
  [
    'a reset removes the city and the error message',
    [found, refused, resetPersonalisationGetGeoSegmentState()],
    (state) => state.personalisation.geoSegmentData,
    { data: {}, errorForUi: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'the saved addresses are removed as soon as they are requested again',
    [userAddressesSuccess({ addresses: [{ id: '1' }] }), userAddressesInit()],
    (state) => getUserAddressesData(state).data,
    {},
  ],
  [
    'closing the drawer removes its data',
    [showPersonalisationDrawer('PERSONALISATION_SHOW_MODAL', {}), hidePersonalisationDrawer()],
    getModalData,
    { show: false, type: null, data: null },
  ],
  [
    'a new pincode check keeps the id of the product that was checked before',
    [
      setPreviousPidForPinDetails({ previousPid: '7' }),
      pinDetailsInit(),
      pinDetailsFailure({ message: 'no' }),
    ],
    getPinDetailsReducerData,
    { data: {}, fetching: false, fetched: true, error: { message: 'no' }, previousPid: '7' },
  ],
  [
    'a reset removes this product id, so that the product page checks the pincode again',
    [setPreviousPidForPinDetails({ previousPid: '7' }), pinDetailsReset()],
    (state) => getPinDetailsReducerData(state).previousPid,
    '',
  ],
  [
    "the list of areas is empty if it can't be loaded",
    [deliveryLocationRequestFailure(noConnection)],
    getDeliveryLocations,
    { data: [], fetching: false, fetched: true, error: noConnection },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(getStateAfter(...actions))).toEqual(expected);
});
