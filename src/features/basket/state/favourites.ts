/** The shopper's favourites as the basket offers them, and the sizes chosen there. */
import { toList } from '@/services/records';
import { actionSlice } from '@/services/slices/plainSlice';
import type { RootState } from '@/shell/store/reducers';

interface SizeChoice {
  size: string;
  code: string;
  color?: string;
  stock?: { stockLevelStatus?: string };
}

export interface FavouriteProduct {
  code: string;
  colorVariantCode?: string;
  name: string;
  url: string;
  isGiftCard?: boolean;
  price?: { value?: number };
  basePrice?: { value?: number };
  /** 0: none. */
  fevBestPrice?: number;
  /** Sizes, or colours with their sizes. Only a product that is sold in sizes has them. */
  variants?: (SizeChoice | { variants: SizeChoice[] })[] | null;
  stock?: { stockLevel?: number; stockLevelStatus?: string };
  images?: { format?: string; url?: string; altText?: string }[];
  brand?: { name?: string };
  color?: string;
}

export function getSizes({ variants }: Pick<FavouriteProduct, 'variants'>): readonly SizeChoice[] {
  const all = toList(variants);
  const [first] = all;
  return first && 'variants' in first ? toList(first.variants) : all.filter((one) => 'size' in one);
}

export interface FavouriteRailEntry {
  /** "allfavcard" is the tile that leads to the other favourites; it has no product. */
  type?: 'allfavcard';
  productData?: FavouriteProduct;
}

interface FavouritesRail {
  items: FavouriteRailEntry[];
  totalResults: number;
  errorMessage: string;
}
const EMPTY_RAIL: FavouritesRail = { items: [], totalResults: 0, errorMessage: '' };

export const {
  reducer: basketFaviouratesReducer,
  actions: { userFaviourateItemsSuccess, userFaviourateItemsFailure, resetBasketFaviouritesState },
} = actionSlice(EMPTY_RAIL, {
  userFaviourateItemsSuccess: [
    'GET_USER_FAVIOURATE_ITEMS_SUCCESS',
    (_rail, answer: Omit<FavouritesRail, 'errorMessage'>) => ({ ...answer, errorMessage: '' }),
  ],
  userFaviourateItemsFailure: [
    'GET_USER_FAVIOURATE_ITEMS_ERROR',
    (rail, { message = '' }: { message?: string }) => ({ ...rail, items: [], errorMessage: message }),
  ],
  resetBasketFaviouritesState: ['RESET_BASKET_FAVIOURATES_STATE', () => EMPTY_RAIL],
});
export const getUserFavEntries = (state: RootState) => state.basket.faviourates;

export interface FavouriteItemSelection {
  /** The product's colour variant, else its code. */
  favEntryId: string;
  name: string;
  /** The product. */
  id: string;
  /** The size. */
  code: string;
  colorVariantCode: string;
  qty: string;
  size: string;
}

export const {
  reducer: favouriteItemsSelectionStateReducer,
  actions: { updateFavouriteItemSelectedState, resetFavouriteItemsSelectedState },
} = actionSlice([] as FavouriteItemSelection[], {
  updateFavouriteItemSelectedState: [
    'UPDATE_FAVOURITE_ITEM_SELECTION_STATE',
    (old, selection: FavouriteItemSelection) => [
      ...old.filter(({ favEntryId }) => favEntryId !== selection.favEntryId),
      selection,
    ],
  ],
  resetFavouriteItemsSelectedState: ['RESET_FAVOURITE_ITEMS_SELECTEDSTATE', () => []],
});
export const getFavouriteItemSelectedState = (state: RootState, favEntryId: string) =>
  state.basket.favouriteItemsSelectionState.find((selection) => selection.favEntryId === favEntryId);
