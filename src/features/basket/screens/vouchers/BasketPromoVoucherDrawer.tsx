import { useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { resetApplyPromoVoucherReducerState, resetBasketRefundVoucherForm } from '../../state/forms';
import { hideCartDrawer, isBasketProcessing } from '../../state/page';
import { DrawerSheet } from '../drawers/DrawerSheet';
import { BasketProcessingOverlay } from '../page/BasketProcessingOverlay';
import { BasketApplyVoucherSection } from './BasketApplyVoucherSection';
import { PromoCodeList } from './PromoCodeList';
import { hasNewOffersSection } from './usePromoCodes';

/** Lets the shopper enter the code of a voucher, or choose one of the promo codes that are offered for the basket. */
export function BasketPromoVoucherDrawer() {
  const dispatch = useDispatch();
  const isNewOffersSection = useSelector(hasNewOffersSection);
  const isChanging = useSelector(isBasketProcessing);
  // When the drawer opens, remove the messages that its forms have shown the last time.
  useEffect(() => {
    dispatch(resetApplyPromoVoucherReducerState());
    dispatch(resetBasketRefundVoucherForm());
  }, [dispatch]);
  return (
    <DrawerSheet
      title={isNewOffersSection ? 'Offers & Discounts' : 'Promo codes'}
      foot={<Button label="OKAY" disabled={isChanging} onPress={() => dispatch(hideCartDrawer())} />}
    >
      <BasketApplyVoucherSection isNewOffersSection={isNewOffersSection} />
      <View style={styles.divider} />
      <PromoCodeList />
      <BasketProcessingOverlay />
    </DrawerSheet>
  );
}

const styles = createStyles(({ palette }) => ({
  divider: { height: 6, marginHorizontal: -16, backgroundColor: palette.background.grey1 },
}));
