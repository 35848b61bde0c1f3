/** Product codes of the shopper's favourites, and the request to add or remove one. */
import { createSelector } from 'reselect';
import { FAV_REQUEST, USER_FAV_REQUEST } from '@/config/actionTypes';
import { createRequestActions, createRequestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface FavouriteProductCodes {
  productCode?: string[];
  /** Version of the list. The app only compares it, and sends it back to the backend. */
  lastModifiedTime?: string | number;
}

export const {
  init: favouriteCodesInit,
  start: favouriteCodesRequest,
  success: favouriteCodesSuccess,
  failure: favouriteCodesFailure,
} = createRequestActions<{ ts?: FavouriteProductCodes['lastModifiedTime'] }, FavouriteProductCodes>(
  USER_FAV_REQUEST,
);

/** Keeps the list if a request fails, so that the hearts don't change. */
export const userFavReducer = createRequestSlice<FavouriteProductCodes>(USER_FAV_REQUEST, {
  keepDataOn: ['REJECTED'],
});

export const getFavouriteCodesResponse = (state: RootState) => state.userFavReducer;
export const getFavouritesVersion = (state: RootState) => state.userFavReducer.data.lastModifiedTime;
/** Returns the favourites as an object with one key for each product code. */
export const getFavouritesByCode = createSelector(
  (state: RootState) => state.userFavReducer.data.productCode,
  (codes = []): { [code: string]: true } => Object.fromEntries(codes.map((code) => [code, true])),
);

export interface FavouriteChange {
  productcode: string;
  type: 'ADD' | 'REMOVE';
  // The following fields are only reported to analytics.
  price?: number;
  name?: string;
  baseProduct?: string;
  imageUrl?: string;
}

export const {
  init: favouriteChangeInit,
  start: favouriteChangeRequest,
  success: favouriteChangeSuccess,
  failure: favouriteChangeFailure,
} = createRequestActions<FavouriteChange, object>(FAV_REQUEST);

export const favReducer = createRequestSlice<object>(FAV_REQUEST);

/** Names under which the web shop uses this code. */
export {
  favouriteChangeFailure as favRequestFailure,
  favouriteChangeInit as favRequestInit,
  favouriteChangeRequest as favRequest,
  favouriteChangeSuccess as favRequestSuccess,
  favouriteCodesFailure as allFavRequestFailure,
  favouriteCodesInit as allFavRequestInit,
  favouriteCodesRequest as getAllFavRequest,
  favouriteCodesSuccess as allFavRequestSuccess,
  getFavouriteCodesResponse as getUserFavData,
  getFavouritesByCode as getUserFavResponse,
  getFavouritesVersion as getUserFavTS,
};
