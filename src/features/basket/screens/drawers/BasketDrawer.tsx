/** What comes up over the basket: one at a time, and only while the basket is in front. */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { handleDrawerEventData } from '@/services/reports/cartEventData';
import { setLoginSource } from '@/services/session/signInOverlay';
import { getModalData } from '../../state/page';
import { BasketPriceBreakupDrawer } from '../totals/BasketPriceBreakupDrawer';
import { BasketPromoVoucherDrawer } from '../vouchers/BasketPromoVoucherDrawer';
import { RemoveItemDrawer } from './RemoveItemDrawer';
import { SelectQuantityDrawer } from './SelectQuantityDrawer';
import { SelectSizeDrawer } from './SelectSizeDrawer';

export function BasketDrawer() {
  const dispatch = useDispatch();
  const isFocused = useIsFocused();
  const drawer = useSelector(getModalData);
  const kind = drawer.show ? drawer.type : null;
  // A sign-in from here leads back to the basket.
  useEffect(() => {
    if (isFocused) dispatch(setLoginSource('Cart'));
  }, [isFocused, dispatch]);
  useEffect(() => {
    if (kind) void handleDrawerEventData(true, kind);
  }, [kind]);
  if (!drawer.show || !isFocused) return null;
  switch (drawer.type) {
    case 'SHOW_ITEM_DRAWER':
      return <RemoveItemDrawer {...drawer.data} />;
    case 'SHOW_ITEM_QTY_DRAWER':
      return <SelectQuantityDrawer {...drawer.data} />;
    case 'SHOW_ITEM_SIZE_DRAWER':
      return <SelectSizeDrawer {...drawer.data} />;
    case 'SHOW_PRICE_BREAKUP_DRAWER':
      return <BasketPriceBreakupDrawer />;
    case 'SHOW_PROMOCODE_DRAWER':
      return <BasketPromoVoucherDrawer />;
    default:
      return null;
  }
}
