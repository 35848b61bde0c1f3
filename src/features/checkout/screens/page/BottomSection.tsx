import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { TotalBand } from '@/features/basket/screens/totals/TotalBand';
import { getCartTotalPrice } from '@/features/basket/state/cart';
import { PaymentNotices } from '@/features/payment/screens/page/PaymentNotices';
import { useIsInStore } from '@/services/navigation/useIsInStore';
import type { RootState } from '@/shell/store/reducers';
import { FooterBar } from '@/ui/views/FixedFooter';
import { getCartCodeSelector, getTotalPriceSelector } from '../../state/cart';
import { showModal } from '../../state/page';
import { getUserCheckoutState } from '../../state/steps';
import { StepButton } from './StepButton';

const TEST_ID = 'quick_checkout_bottom_section';

/** The basket's, as long as the checkout has none of its own. After a new start, neither is there yet. */
const getOnlineTotal = (state: RootState) =>
  getCartCodeSelector(state) ? getTotalPriceSelector(state) : getCartTotalPrice(state) || undefined;

export function BottomSection() {
  const dispatch = useDispatch();
  const isSelfCheckout = useIsInStore();
  return (
    <FooterBar testID={`${TEST_ID}_container`}>
      {useSelector(getUserCheckoutState) === 3 && <PaymentNotices />}
      <View testID={`${TEST_ID}_price_details_container`}>
        <TotalBand
          testID={`${TEST_ID}_price_details`}
          total={useSelector(isSelfCheckout ? getTotalPriceSelector : getOnlineTotal)}
          mayGrowByShipping={!isSelfCheckout}
          link="Details"
          onLink={() => dispatch(showModal({ type: 'PRICE_BREAKUP_DRAWER' }))}
          button={<StepButton isSelfCheckout={isSelfCheckout} />}
        />
      </View>
    </FooterBar>
  );
}
