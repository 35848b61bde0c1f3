import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { Button } from '@/ui/views/Button';
import { getCartData, getCartTotalPrice, getCheckoutCTADisableState } from '../../state/cart';
import { TotalBar } from './TotalBar';

interface Props {
  /** Text of the link that shows or hides the price breakup. */
  link: string;
  onLink: () => void;
  onProceed: () => void;
}

/** Shows the total of the basket, with the button to the checkout. */
export function BasketTotal({ link, onLink, onProceed }: Props) {
  const isDisabled = useSelector(getCheckoutCTADisableState);
  const { shippingCharges } = useSelector(getCartData);
  return (
    <TotalBar
      total={useSelector(getCartTotalPrice)}
      showShippingNote={!shippingCharges && BUILD_CONCEPT !== 'auralis'}
      button={<Button label="PROCEED" disabled={isDisabled} onPress={onProceed} />}
      link={link}
      onLink={onLink}
    />
  );
}
