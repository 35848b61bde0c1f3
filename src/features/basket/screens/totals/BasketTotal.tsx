import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { Button } from '@/ui/views/Button';
import { getBasketCart, getCartTotalPrice, isCheckoutDisabled } from '../../state/cart';
import { TotalBar } from './TotalBar';

interface Props {
  /** Text of the link that shows or hides the price breakup. */
  linkLabel: string;
  onLinkPress: () => void;
  onProceed: () => void;
}

/** Shows the total of the basket, with the button to the checkout. */
export function BasketTotal({ linkLabel, onLinkPress, onProceed }: Props) {
  const isDisabled = useSelector(isCheckoutDisabled);
  const { shippingCharges } = useSelector(getBasketCart);
  // The Auralis shop never shows this note in the basket.
  const showShippingNote = !shippingCharges && BUILD_CONCEPT !== 'auralis';
  return (
    <TotalBar
      total={useSelector(getCartTotalPrice)}
      showShippingNote={showShippingNote}
      button={<Button label="PROCEED" disabled={isDisabled} onPress={onProceed} />}
      linkLabel={linkLabel}
      onLinkPress={onLinkPress}
    />
  );
}
