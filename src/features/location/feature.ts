import { combineReducers } from '@reduxjs/toolkit';
import { watchUserSegmentSaga } from './effects/userSegments';
import { userSegmentsReducer } from './state/userSegments';

export const slices = {
  personalisation: combineReducers({ geoUserSegmentData: userSegmentsReducer }),
};
export const watchers = [watchUserSegmentSaga];
