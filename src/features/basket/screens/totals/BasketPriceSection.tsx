import { useDispatch } from 'react-redux';
import { FooterBar } from '@/ui/views/FixedFooter';
import { showCartDrawer } from '../../state/page';
import { Total } from './Total';
import { useProceed } from './useProceed';

/** Below the basket, whatever is in view of it. */
export function BasketPriceSection() {
  const dispatch = useDispatch();
  return (
    <FooterBar>
      <Total
        link="Details"
        onLink={() => dispatch(showCartDrawer({ type: 'SHOW_PRICE_BREAKUP_DRAWER' }))}
        onProceed={useProceed('page')}
      />
    </FooterBar>
  );
}
