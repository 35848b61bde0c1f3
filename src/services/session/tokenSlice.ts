/** The anonymous token that a guest's requests carry. It survives a restart. */
import { createSelector } from 'reselect';
import { GET_TOKEN_DATA } from '@/config/actionTypes';
import type { RootState } from '@/shell/store/reducers';
import { requestSlice } from '../slices/requestSlice';

/** The token service's answer as it came; the app reads only `access_token`. */
export interface TokenAnswer {
  access_token?: string;
  [member: string]: unknown;
}

export interface TokenResponse extends TokenAnswer {
  hash: string;
}

export const tokenReducer = requestSlice<Partial<TokenResponse>>(GET_TOKEN_DATA);

export const getTokenResponse = (state: RootState) => state.tokenReducer;

export const getAnonymousUserToken = createSelector(getTokenResponse, ({ fetched, data }) =>
  fetched ? (data.access_token ?? '') : '',
);
