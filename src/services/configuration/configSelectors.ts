/**
 * Selectors for the runtime configuration. Any setting may be missing, so read it with `?.` and give it a default with
 * `??`. Don't use `||`, because it would also replace the valid settings false, 0 and "".
 */
import { createSelector } from 'reselect';
import { GET_CONFIG_DATA } from '@/config/actionTypes';
import { DEFAULT_ASSETS_URL } from '@/config/appConstants';
import type { AppConfig } from '@/config/runtime/types';
import type { RootState } from '@/shell/store/reducers';
import { createRequestActions, createRequestSlice } from '../slices/requestSlice';

export interface ConfigRequest {
  concept?: string;
  /** Milliseconds until the request fails. */
  timeout?: number;
}

export const configReducer = createRequestSlice<Partial<AppConfig>>(GET_CONFIG_DATA);

export const {
  init: configRequestInit,
  start: configDataRequest,
  success: configRequestSuccess,
  failure: configRequestFailure,
} = createRequestActions<ConfigRequest, Partial<AppConfig>>(GET_CONFIG_DATA);

const EMPTY_CONFIG: Partial<AppConfig> = {};

export const getConfigResponse = (state: RootState) => state.configReducer;
export const getConfiguration = (state: RootState) => state.configReducer.data ?? EMPTY_CONFIG;
export const getMergeCartEnabledConfigState = createSelector(
  getConfiguration,
  ({ mergeCartEnabled }) => mergeCartEnabled ?? false,
);
export const getNewImageUrlDomainConfig = createSelector(
  getConfiguration,
  ({ newImageUrlDomainName }) => newImageUrlDomainName ?? DEFAULT_ASSETS_URL,
);

/** Names under which the web shop uses this code. */
export { getConfiguration as getReactConfigStateSelector };
