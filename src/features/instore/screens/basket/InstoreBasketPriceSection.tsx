/** What the basket comes to, from which rows, and the way to the payment. */
import { useState } from 'react';
import { View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { GUEST_USER } from '@/config/appConstants';
import { DrawerSheet } from '@/features/basket/screens/drawers/DrawerSheet';
import { BasketPriceBreakupEntries } from '@/features/basket/screens/totals/BasketPriceBreakupEntries';
import { TotalBand } from '@/features/basket/screens/totals/TotalBand';
import { setLoginSource, toggleSignUp } from '@/services/session/signInOverlay';
import { getUserStatusDetails } from '@/services/session/userStatus';
import { useRequest } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { FooterBar } from '@/ui/views/FixedFooter';
import { hideInstoreCartDrawer, showInstoreCartDrawer } from '../../state/basket';
import { extraCarryBags, verifyInstoreCartDetailsBeforeRedirectToPayment } from '../../state/requests';
import {
  canScanAndPay,
  getInstoreBasketModalData,
  getInstoreBasketProcessingStatus,
  getInstorePriceBreakupRows,
  instoreCartTotalPriceData,
  instoreCartTotalUnitCount,
  isCarryBagFree,
} from '../../state/selectors';
import { ExtraCarryBagDrawer } from './ExtraCarryBagDrawer';
import { reportCartEvent } from './reportCartEvent';

export function InstoreBasketPriceSection() {
  const { dispatch, getState } = useStore<RootState>();
  const { carryBags = [] } = useRequest(extraCarryBags, {}).data;
  const [isChoosingBags, setChoosingBags] = useState(false);
  const total = useSelector(instoreCartTotalPriceData);
  const units = useSelector(instoreCartTotalUnitCount);
  const rows = useSelector(getInstorePriceBreakupRows);
  const canPay = useSelector(canScanAndPay);
  const isOpen = useSelector(getInstoreBasketModalData).type === 'SHOW_INSTORE_CART_PRICE_BREAKUP_DRAWER';

  const open = () => dispatch(showInstoreCartDrawer({ type: 'SHOW_INSTORE_CART_PRICE_BREAKUP_DRAWER' }));
  const close = () => dispatch(hideInstoreCartDrawer());
  const goOn = () => {
    setChoosingBags(false);
    reportCartEvent('Proceed to Payment');
    dispatch(verifyInstoreCartDetailsBeforeRedirectToPayment());
  };
  const handleProceedBtn = async () => {
    const { userType } = await getUserStatusDetails();
    const state = getState();
    if (getInstoreBasketProcessingStatus(state)) return;
    close();
    if (userType === GUEST_USER) {
      dispatch(setLoginSource('instoreCart'));
      dispatch(toggleSignUp({ requestedByPage: 'instoreCart' }));
    } else if (carryBags.length > 0 && !isCarryBagFree(state)) setChoosingBags(true);
    else goOn();
  };

  const band = {
    total,
    mayGrowByShipping: false,
    button: <Button label="PROCEED" disabled={!canPay} onPress={handleProceedBtn} />,
  };
  return (
    <>
      <FooterBar>
        <TotalBand {...band} link="Details" onLink={open} />
      </FooterBar>
      {isOpen && (
        <DrawerSheet title="Price breakup" note={`${units} Products`} onClose={close}>
          <BasketPriceBreakupEntries priceBreakupData={rows} closeModal={close} />
          <View style={styles.total}>
            <TotalBand {...band} link="Hide" onLink={close} />
          </View>
        </DrawerSheet>
      )}
      {isChoosingBags && canPay && (
        <ExtraCarryBagDrawer bags={carryBags} onSkip={goOn} onClose={() => setChoosingBags(false)} />
      )}
    </>
  );
}

const styles = createStyles(({ palette }) => ({
  total: { paddingTop: 16, borderTopWidth: 1, borderTopColor: palette.divider },
}));
