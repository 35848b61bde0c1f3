import { combineSlices } from '@/services/slices/slice';
import { addressesReducer } from './state/addresses';
import { deliveryLocationReducer, saveLocationReducer } from './state/areas';
import { chosenLocationReducer } from './state/chosenLocation';
import { geoSegmentReducer, processingReducer } from './state/deliveryLocation';
import { modalReducer, stepReducer } from './state/drawer';
import { pinDetailsReducer } from './state/pinDetails';
import { userSegmentsReducer } from './state/userSegments';

export const slices = {
  pinDetailsReducer,
  deliveryLocationReducer,
  saveLocationReducer,
  personalisation: combineSlices({
    modal: modalReducer,
    geoSegmentData: geoSegmentReducer,
    geoUserSegmentData: userSegmentsReducer,
    addressesList: addressesReducer,
    processing: processingReducer,
    userSelectedTypeAndData: chosenLocationReducer,
    userStepData: stepReducer,
  }),
};
