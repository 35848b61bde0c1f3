import { toApiFailure } from '@/services/http';
import { stateAfter, type Transition } from '../../../../jest/state';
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
    'the old city stays on show until a new one is found',
    [found, personalisationGetGeoSegmentInit(), refused],
    getGeoSegmentApiResponseData,
    pune,
  ],
  [
    'an error text outlasts an answer',
    [refused, personalisationGetGeoSegmentInit(), found],
    getGeoSegmentApiErrorResponseDataForUi,
    notServed,
  ],
  [
    'an error text is taken back alone',
    [found, refused, personalisationGetGeoSegmentUiErrorReset()],
    (state) => state.personalisation.geoSegmentData,
    { data: pune, errorForUi: {}, fetching: false, fetched: true, error: false },
  ],
  [
    'a logout takes back both',
    [found, refused, resetPersonalisationGetGeoSegmentState()],
    (state) => state.personalisation.geoSegmentData,
    { data: {}, errorForUi: {}, fetching: false, fetched: false, error: null },
  ],
  [
    'saved addresses go as soon as they are asked for again',
    [userAddressesSuccess({ addresses: [{ id: '1' }] }), userAddressesInit()],
    (state) => getUserAddressesData(state).data,
    {},
  ],
  [
    'a closed drawer keeps nothing',
    [showPersonalisationDrawer('PERSONALISATION_SHOW_MODAL', {}), hidePersonalisationDrawer()],
    getModalData,
    { show: false, type: null, data: null },
  ],
  [
    'a new check of a pincode is still about the same product',
    [
      setPreviousPidForPinDetails({ previousPid: '7' }),
      pinDetailsInit(),
      pinDetailsFailure({ message: 'no' }),
    ],
    getPinDetailsReducerData,
    { data: {}, fetching: false, fetched: true, error: { message: 'no' }, previousPid: '7' },
  ],
  [
    'a product page checks again after a reset',
    [setPreviousPidForPinDetails({ previousPid: '7' }), pinDetailsReset()],
    (state) => getPinDetailsReducerData(state).previousPid,
    '',
  ],
  [
    'a list of areas that could not be fetched is stored as an empty list',
    [deliveryLocationRequestFailure(noConnection)],
    getDeliveryLocations,
    { data: [], fetching: false, fetched: true, error: noConnection },
  ],
])('%s', (_, actions, look, expected) => {
  expect(look(stateAfter(...actions))).toEqual(expected);
});
