/** All shared state of the app: one record of slices, each owned by its feature. */
import { combineReducers } from '@reduxjs/toolkit';
import { configReducer } from '../configuration/configSelectors';
import { tokenReducer } from '../session/tokenSlice';
import { featureSlices } from './features';

export const Reducers = () => combineReducers({ configReducer, tokenReducer, ...featureSlices });

export type RootState = ReturnType<ReturnType<typeof Reducers>>;
