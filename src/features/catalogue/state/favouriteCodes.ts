/** The codes of the shopper's favourite products, which every heart in the app reads, and the change of one. */
import { createSelector } from 'reselect';
import { FAV_REQUEST, USER_FAV_REQUEST } from '@/config/actionTypes';
import { requestActions, requestSlice } from '@/services/slices/requestSlice';
import type { RootState } from '@/shell/store/reducers';

export interface FavouriteProductCodes {
  productCode?: string[];
  /** The services' mark of this list's age; only ever compared and sent back. */
  lastModifiedTime?: string | number;
}

export const {
  init: allFavRequestInit,
  start: getAllFavRequest,
  success: allFavRequestSuccess,
  failure: allFavRequestFailure,
} = requestActions<{ ts?: FavouriteProductCodes['lastModifiedTime'] }, FavouriteProductCodes>(
  USER_FAV_REQUEST,
);

/** Hearts stay as they were where the list can't be had. */
export const userFavReducer = requestSlice<FavouriteProductCodes>(USER_FAV_REQUEST, {
  keepDataOn: ['REJECTED'],
});

export const getUserFavData = (state: RootState) => state.userFavReducer;
export const getUserFavTS = (state: RootState) => state.userFavReducer.data.lastModifiedTime;
/** One key for each favourite. */
export const getUserFavResponse = createSelector(
  (state: RootState) => state.userFavReducer.data.productCode,
  (codes = []): { [code: string]: true } => Object.fromEntries(codes.map((code) => [code, true])),
);

export interface FavouriteChange {
  productcode: string;
  type: 'ADD' | 'REMOVE';
  // What analytics are told of the product.
  price?: number;
  name?: string;
  baseProduct?: string;
  imageUrl?: string;
}

export const {
  init: favRequestInit,
  start: favRequest,
  success: favRequestSuccess,
  failure: favRequestFailure,
} = requestActions<FavouriteChange, object>(FAV_REQUEST);

export const favReducer = requestSlice<object>(FAV_REQUEST);
