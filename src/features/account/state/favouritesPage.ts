/** State of the favourites screen: one page of favourites, and the changes that the shopper makes there. */
import { FAVOURITE_SELECT } from '@/config/actionTypes';
import { createSliceWithActions } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

type ApiStatus = '' | 'LOADING' | 'SUCCESS' | 'ERROR';

/** The first page has the number 0. */
export interface Pagination {
  currentPage: number;
  pageSize: number;
  totalPages: number;
  totalResults: number;
}

export interface SizeVariant {
  code?: string;
  size?: string;
  stock?: { stockLevel?: number };
}

export interface FavouriteProduct {
  code?: string;
  colorVariantCode?: string;
  name?: string;
  concept?: { name?: string };
  images?: { format?: string; url?: string }[];
  basePrice?: { value?: number };
  price?: { value?: number };
  stock?: { stockLevelStatus?: string };
  approved?: boolean;
  isGiftCard?: boolean;
  sizeGuideCode?: string;
  variants?: SizeVariant[] | null;
  url?: string;
}

export interface FavouriteEntry {
  productData?: FavouriteProduct | null;
}

export interface FavouritesPage {
  apiStatus: ApiStatus;
  pagination: Partial<Pagination>;
  wishListEntries: FavouriteEntry[];
}

/** Last change to the shopper's favourites, and whether it has succeeded. `itemCode` is the product's code. */
export interface FavouriteChange {
  apiStatus: ApiStatus;
  itemCode: string;
  success?: boolean;
}

interface FavouritesState {
  favourites: FavouritesPage;
  removeFavourite: FavouriteChange;
  addFavourite: FavouriteChange;
  processing: boolean;
}

const NO_CHANGE: FavouriteChange = { apiStatus: '', itemCode: '' };
const INITIAL_STATE: FavouritesState = {
  favourites: { apiStatus: '', pagination: {}, wishListEntries: [] },
  removeFavourite: NO_CHANGE,
  addFavourite: NO_CHANGE,
  processing: false,
};

/** These two actions only start workers. They don't change the state. */
export const GET_USER_FAVOURITE_ITEMS = 'GET_USER_FAVOURITE_ITEMS';
export const REMOVE_FAVOURITE_ITEM = 'REMOVE_FAVOURITE_ITEM';

export const FAVOURITE_PAGE_SIZE = 10;

/** Page to load. It has the same fields as the pagination in a response. */
export type FavouritesRequest = Partial<Pagination>;
export const loadFavouritesPage = (payload: FavouritesRequest) => ({
  type: GET_USER_FAVOURITE_ITEMS,
  payload,
});
export const removeFavouriteItem = (payload: FavouritesRequest & { productCode: string }) => ({
  type: REMOVE_FAVOURITE_ITEM,
  payload,
});

const pageSlice = createSliceWithActions(INITIAL_STATE, {
  setFavouritesPage: [
    'SET_USER_FAVOURITE_ITEMS',
    (state, favourites: FavouritesPage) => ({ ...state, favourites }),
  ],
  setFavouriteRemoval: [
    'SET_REMOVE_FAVOURITE_ITEM',
    (state, removeFavourite: FavouriteChange) => ({ ...state, removeFavourite }),
  ],
  resetFavouriteRemoval: [
    'RESET_SET_REMOVE_FAVOURITE_ITEM',
    (state) => ({ ...state, removeFavourite: NO_CHANGE }),
  ],
  showFavouritesProcessing: ['FAVOURITE_SHOW_PROCESSING_LOADER', (state) => ({ ...state, processing: true })],
  hideFavouritesProcessing: [
    'FAVOURITE_HIDE_PROCESSING_LOADER',
    (state) => ({ ...state, processing: false }),
  ],
});
export const userFavouritesReducer = pageSlice.reducer;
export const {
  setFavouritesPage,
  setFavouriteRemoval,
  resetFavouriteRemoval,
  showFavouritesProcessing,
  hideFavouritesProcessing,
} = pageSlice.actions;

export const getFavouritesPage = (state: RootState) => state.userFavourites.favourites;
export const getUserFavouritesProcessing = (state: RootState) => state.userFavourites.processing;
export const getFavouriteRemoval = (state: RootState) => state.userFavourites.removeFavourite;

interface ChosenSize {
  data: SizeVariant & { index?: number };
}

const NO_SIZE_CHOSEN: ChosenSize = { data: {} };

const sizeSlice = createSliceWithActions(NO_SIZE_CHOSEN, {
  chooseFavouriteSize: [FAVOURITE_SELECT.SIZE, (_state, data: ChosenSize['data']) => ({ data })],
});
export const favouriteSizeSelectReducer = sizeSlice.reducer;
export const { chooseFavouriteSize } = sizeSlice.actions;

export const getChosenFavouriteSize = (state: RootState) => state.favouriteSizeSelectReducer;

/** Names under which the web shop uses this code. */
export {
  chooseFavouriteSize as favouriteSizeSelectAction,
  type FavouritesPage as Favourites,
  getChosenFavouriteSize as getFavouriteSizeSelector,
  getFavouriteRemoval as removeFavouriteStatus,
  getFavouritesPage as getUserFavouritesData,
  loadFavouritesPage as getUserFavouriteItems,
  resetFavouriteRemoval as resetRemoveFavouriteItem,
  setFavouriteRemoval as setRemoveFavouriteItem,
  setFavouritesPage as setUserFavouriteItems,
};
