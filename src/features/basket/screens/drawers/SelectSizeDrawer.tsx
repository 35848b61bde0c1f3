import { useState } from 'react';
import { useDispatch, useStore } from 'react-redux';
import type { RootState } from '@/shell/store/reducers';
import { Button } from '@/ui/views/Button';
import { ChoiceChips } from '@/ui/views/ChoiceChips';
import {
  type FavouriteProduct,
  getBasketFavouriteSize,
  getSizes,
  setBasketFavouriteSize,
} from '../../state/favourites';
import { hideCartDrawer } from '../../state/page';
import { reportBasketEvent } from '../itemReports';
import { DrawerSheet, SHEET_MARGIN } from './DrawerSheet';

/** Lets the shopper choose the size of a favourite, so that they can then add it to the basket. */
export function SelectSizeDrawer({ product }: { product: FavouriteProduct }) {
  const dispatch = useDispatch();
  const { getState } = useStore<RootState>();
  const { name, code: id, colorVariantCode = '' } = product;
  const favEntryId = colorVariantCode || id;
  const sizes = getSizes(product);
  const [sizeCode, setSizeCode] = useState(() => getBasketFavouriteSize(getState(), favEntryId)?.code ?? '');
  const size = sizes.find(({ code }) => code === sizeCode)?.size;
  const chooseSize = (newSizeCode: string) => {
    setSizeCode(newSizeCode);
    reportBasketEvent('FAVIOURITES_RAIL_EVENT', 'size selected');
  };
  const saveAndClose = () => {
    if (size) {
      dispatch(
        setBasketFavouriteSize({
          favEntryId,
          name,
          id,
          code: sizeCode,
          colorVariantCode,
          qty: '1',
          size,
        }),
      );
    }
    dispatch(hideCartDrawer());
  };
  return (
    <DrawerSheet title="Select size">
      <ChoiceChips
        choices={sizes.map((choice) => ({
          value: choice.code,
          label: choice.size,
          disabled: choice.stock?.stockLevelStatus === 'outOfStock',
        }))}
        chosen={sizeCode}
        onChoose={chooseSize}
        margin={SHEET_MARGIN}
      />
      <Button label="SELECT" disabled={!size} onPress={saveAndClose} />
    </DrawerSheet>
  );
}
