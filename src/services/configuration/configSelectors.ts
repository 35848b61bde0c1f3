/**
 * The live runtime configuration. A reader takes one key by its path, with a fallback of its own: a key that is
 * present counts even when it is false, 0 or empty.
 */
import { createSelector } from 'reselect';
import { GET_CONFIG_DATA } from '@/config/actionTypes';
import { DEFAULT_ASSETS_URL } from '@/config/appConstants';
import type { AppConfig } from '@/config/runtime/types';
import type { RootState } from '@/shell/store/reducers';
import { requestActions, requestSlice } from '../slices/requestSlice';

export interface ConfigRequest {
  concept?: string;
  /** Milliseconds until the request is given up. */
  timeout?: number;
}

export const configReducer = requestSlice<Partial<AppConfig>>(GET_CONFIG_DATA);

export const {
  init: configRequestInit,
  start: configDataRequest,
  success: configRequestSuccess,
  failure: configRequestFailure,
} = requestActions<ConfigRequest, Partial<AppConfig>>(GET_CONFIG_DATA);

const NOTHING: Partial<AppConfig> = {};

export const getConfigResponse = (state: RootState) => state.configReducer;
export const getReactConfigStateSelector = (state: RootState) => state.configReducer.data ?? NOTHING;
export const getMergeCartEnabledConfigState = createSelector(
  getReactConfigStateSelector,
  ({ mergeCartEnabled }) => mergeCartEnabled ?? false,
);
export const getNewImageUrlDomainConfig = createSelector(
  getReactConfigStateSelector,
  ({ newImageUrlDomainName }) => newImageUrlDomainName ?? DEFAULT_ASSETS_URL,
);
