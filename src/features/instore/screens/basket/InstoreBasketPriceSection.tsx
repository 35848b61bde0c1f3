/** Total of the basket in a store, with the price breakup and the button that leads to the payment. */
import { useState } from 'react';
import { View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { GUEST_USER } from '@/config/appConstants';
import { DrawerSheet } from '@/features/basket/screens/drawers/DrawerSheet';
import { BasketPriceBreakupEntries } from '@/features/basket/screens/totals/BasketPriceBreakupEntries';
import { TotalBar } from '@/features/basket/screens/totals/TotalBar';
import { setLoginSource, toggleSignUp } from '@/services/session/signInOverlay';
import { readUserStatus } from '@/services/session/userStatus';
import { useRequest } from '@/services/useRequest';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { FooterBar } from '@/ui/views/FixedFooter';
import { hideInstoreCartDrawer, showInstoreCartDrawer } from '../../state/basket';
import { extraCarryBags, proceedToInstorePayment } from '../../state/requests';
import {
  canScanAndPay,
  getInstoreCartDrawer,
  getInstorePriceBreakupRows,
  instoreCartTotalPriceData,
  instoreCartTotalUnitCount,
  isCarryBagFree,
  isInstoreBasketBusy,
} from '../../state/selectors';
import { ExtraCarryBagDrawer } from './ExtraCarryBagDrawer';
import { reportCartEvent } from './reportCartEvent';

export function InstoreBasketPriceSection() {
  const { dispatch, getState } = useStore<RootState>();
  const { carryBags = [] } = useRequest(extraCarryBags, {}).data;
  const [isChoosingBags, setChoosingBags] = useState(false);
  const total = useSelector(instoreCartTotalPriceData);
  const productCount = useSelector(instoreCartTotalUnitCount);
  const priceRows = useSelector(getInstorePriceBreakupRows);
  const canPay = useSelector(canScanAndPay);
  const openDrawer = useSelector(getInstoreCartDrawer).type;

  const showPriceBreakup = () =>
    dispatch(showInstoreCartDrawer({ type: 'SHOW_INSTORE_CART_PRICE_BREAKUP_DRAWER' }));
  const closePriceBreakup = () => dispatch(hideInstoreCartDrawer());
  const proceedToPayment = () => {
    setChoosingBags(false);
    reportCartEvent('Proceed to Payment');
    dispatch(proceedToInstorePayment());
  };
  const handleProceedBtn = async () => {
    const { userType } = await readUserStatus();
    const state = getState();
    if (isInstoreBasketBusy(state)) return;
    closePriceBreakup();
    if (userType === GUEST_USER) {
      dispatch(setLoginSource('instoreCart'));
      dispatch(toggleSignUp({ requestedByPage: 'instoreCart' }));
      return;
    }
    const canBuyBags = carryBags.length > 0 && !isCarryBagFree(state);
    if (canBuyBags) setChoosingBags(true);
    else proceedToPayment();
  };

  const totalProps = {
    total,
    showShippingNote: false,
    button: <Button label="PROCEED" disabled={!canPay} onPress={handleProceedBtn} />,
  };
  return (
    <>
      <FooterBar>
        <TotalBar {...totalProps} linkLabel="Details" onLinkPress={showPriceBreakup} />
      </FooterBar>
      {openDrawer === 'SHOW_INSTORE_CART_PRICE_BREAKUP_DRAWER' && (
        <DrawerSheet title="Price breakup" note={`${productCount} Products`} onClose={closePriceBreakup}>
          <BasketPriceBreakupEntries priceBreakupData={priceRows} closeModal={closePriceBreakup} />
          <View style={styles.total}>
            <TotalBar {...totalProps} linkLabel="Hide" onLinkPress={closePriceBreakup} />
          </View>
        </DrawerSheet>
      )}
      {isChoosingBags && canPay && (
        <ExtraCarryBagDrawer
          bags={carryBags}
          onSkip={proceedToPayment}
          onClose={() => setChoosingBags(false)}
        />
      )}
    </>
  );
}

const styles = createStyles(({ palette }) => ({
  total: { paddingTop: 16, borderTopWidth: 1, borderTopColor: palette.divider },
}));
