import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { useStore } from 'react-redux';
import { BUILD_CONCEPT, runtimePageProps } from '@/config/build';
import { addToBasket, resetAddToBasketState, setTappedAddButton } from '@/features/basket/state/addToBasket';
import { getUserInfo } from '@/services/session/user';
import type { RootState } from '@/shell/store/reducers';
import {
  type FavouriteProduct,
  type FavouritesPage,
  getUserFavouritesProcessing,
  removeFavouriteItem,
} from '../../state/favouritesPage';
import { FavouriteCard } from './FavouriteCard';
import { FavouriteSizeSheet } from './FavouriteSizeSheet';
import { Pagination } from './Pagination';

interface Props {
  favourites: FavouritesPage;
  handlePageChange: (page: number) => void;
}

/** List of the favourites on one page, with the links to the other pages. */
export function FavouritesListSection({ favourites, handlePageChange }: Props) {
  const { pagination, wishListEntries } = favourites;
  const { currentPage = 0, totalPages = 1 } = pagination;
  const { dispatch, getState } = useStore<RootState>();
  const isFocused = useIsFocused();
  /** The product whose sizes are shown in a sheet. */
  const [sizeSheetProduct, setSizeSheetProduct] = useState<FavouriteProduct>();

  // Reads the store directly, because a second quick tap may come before this component has rendered again.
  const isBusy = () => getUserFavouritesProcessing(getState());

  const removeProduct = (productCode?: string) => {
    if (productCode && !isBusy()) dispatch(removeFavouriteItem({ ...pagination, productCode }));
  };

  const addProductToBasket = ({ name = '' }: FavouriteProduct, code?: string) => {
    setSizeSheetProduct(undefined);
    if (!code || isBusy()) return;
    const { country, lang } = runtimePageProps;
    const from = 'favouritesPage';
    dispatch(resetAddToBasketState());
    dispatch(setTappedAddButton({ objectID: code, from }));
    dispatch(
      addToBasket({
        concept: BUILD_CONCEPT,
        country,
        lang,
        user: getUserInfo(getState()).uid || 'anonymous',
        name,
        id: code,
        code,
        qty: 1,
        from,
      }),
    );
  };

  return (
    <>
      <ScrollView showsVerticalScrollIndicator={false}>
        {wishListEntries.map(({ productData: product }, index) =>
          product ? (
            <FavouriteCard
              key={product.code || index}
              product={product}
              onRemove={() => removeProduct(product.code)}
              onAdd={() =>
                product.variants?.length
                  ? setSizeSheetProduct(product)
                  : addProductToBasket(product, product.colorVariantCode || product.code)
              }
            />
          ) : null,
        )}
        <Pagination currentPage={currentPage} totalPages={totalPages} handlePageChange={handlePageChange} />
      </ScrollView>
      {sizeSheetProduct && isFocused && (
        <FavouriteSizeSheet
          product={sizeSheetProduct}
          onClose={() => setSizeSheetProduct(undefined)}
          onAdd={(sizeCode) => addProductToBasket(sizeSheetProduct, sizeCode)}
        />
      )}
    </>
  );
}
