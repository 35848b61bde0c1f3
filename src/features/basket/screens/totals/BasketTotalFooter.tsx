import { useDispatch } from 'react-redux';
import { FooterBar } from '@/ui/views/FixedFooter';
import { showCartDrawer } from '../../state/page';
import { BasketTotal } from './BasketTotal';
import { useProceedToCheckout } from './useProceedToCheckout';

/** Shows the total and the button to the checkout. Stays visible below the basket while that scrolls. */
export function BasketTotalFooter() {
  const dispatch = useDispatch();
  return (
    <FooterBar>
      <BasketTotal
        linkLabel="Details"
        onLinkPress={() => dispatch(showCartDrawer({ type: 'SHOW_PRICE_BREAKUP_DRAWER' }))}
        onProceed={useProceedToCheckout('page')}
      />
    </FooterBar>
  );
}

/** Names under which the web shop uses this code. */
export { BasketTotalFooter as BasketPriceSection };
