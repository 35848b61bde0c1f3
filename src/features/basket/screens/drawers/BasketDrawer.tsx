import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { reportPriceDrawer } from '@/services/reports/cartEventData';
import { getCartDrawer } from '../../state/page';
import { BasketPriceBreakupDrawer } from '../totals/BasketPriceBreakupDrawer';
import { BasketPromoVoucherDrawer } from '../vouchers/BasketPromoVoucherDrawer';
import { RemoveItemDrawer } from './RemoveItemDrawer';
import { SelectQuantityDrawer } from './SelectQuantityDrawer';
import { SelectSizeDrawer } from './SelectSizeDrawer';

/** Shows the drawer that is open in the basket, if there is one. It is hidden while another page is in front. */
export function BasketDrawer() {
  const isFocused = useIsFocused();
  const drawer = useSelector(getCartDrawer);
  const openDrawer = drawer.show ? drawer.type : null;
  useEffect(() => {
    const isOpen = true;
    if (openDrawer) void reportPriceDrawer(isOpen, openDrawer);
  }, [openDrawer]);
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
