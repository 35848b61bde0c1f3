import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { TotalBar } from '@/features/basket/screens/totals/TotalBar';
import { getCartTotalPrice } from '@/features/basket/state/cart';
import { PaymentNotices } from '@/features/payment/screens/page/PaymentNotices';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import type { RootState } from '@/shell/store/reducers';
import { FooterBar } from '@/ui/views/FixedFooter';
import { getCheckoutCartId, getCheckoutTotal } from '../../state/cart';
import { showModal } from '../../state/page';
import { CHECKOUT_STEP, getCheckoutStep } from '../../state/steps';
import { NextStepButton } from './NextStepButton';

const TEST_ID = 'quick_checkout_bottom_section';

/**
 * Returns the total of the checkout's cart. Until this cart is loaded, returns the total of the basket. If the basket
 * isn't loaded either, for example after a restart of the app, returns undefined.
 */
function getOnlineCheckoutTotal(state: RootState) {
  const isCartLoaded = !!getCheckoutCartId(state);
  if (isCartLoaded) return getCheckoutTotal(state);
  const basketTotal = getCartTotalPrice(state);
  const isBasketLoaded = !!basketTotal;
  return isBasketLoaded ? basketTotal : undefined;
}

/** Footer of the checkout: the total, and the button to the next step. */
export function BottomSection() {
  const dispatch = useDispatch();
  const isInStore = useIsInStore();
  return (
    <FooterBar testID={`${TEST_ID}_container`}>
      {useSelector(getCheckoutStep) === CHECKOUT_STEP.PAYMENT && <PaymentNotices />}
      <View testID={`${TEST_ID}_price_details_container`}>
        <TotalBar
          testID={`${TEST_ID}_price_details`}
          total={useSelector(isInStore ? getCheckoutTotal : getOnlineCheckoutTotal)}
          showShippingNote={!isInStore}
          linkLabel="Details"
          onLinkPress={() => dispatch(showModal({ type: 'PRICE_BREAKUP_DRAWER' }))}
          button={<NextStepButton isInStore={isInStore} />}
        />
      </View>
    </FooterBar>
  );
}
