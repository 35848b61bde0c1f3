/**
 * The anonymous token for a guest's requests. It is stored on the phone, so that a restarted app needn't request it.
 */
import { createSelector } from 'reselect';
import { GET_TOKEN_DATA } from '@/config/actionTypes';
import type { RootState } from '@/shell/store/reducers';
import { createRequestSlice } from '../slices/requestSlice';

/** Response of the token service. It is stored with all its fields, but the app only reads `access_token`. */
export interface TokenServiceResponse {
  access_token?: string;
  [member: string]: unknown;
}

export interface TokenResponse extends TokenServiceResponse {
  hash: string;
}

export const tokenReducer = createRequestSlice<Partial<TokenResponse>>(GET_TOKEN_DATA);

export const getTokenResponse = (state: RootState) => state.tokenReducer;

export const getAnonymousUserToken = createSelector(getTokenResponse, ({ fetched, data }) =>
  fetched ? (data.access_token ?? '') : '',
);
