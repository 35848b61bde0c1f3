import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { TitleNote } from '@/features/basket/screens/drawers/DrawerSheet';
import { BasketPriceBreakupEntries } from '@/features/basket/screens/totals/BasketPriceBreakupEntries';
import { TotalBar } from '@/features/basket/screens/totals/TotalBar';
import { getInstoreCheckoutPriceRows } from '@/features/instore/state/selectors';
import { createStyles } from '@/ui/theme';
import {
  getCartTotalProductsAndQtySelector,
  getCheckoutDeliveryModeCode,
  getCheckoutPriceRows,
  getCheckoutTotal,
  getMembershipSavingsSelector,
} from '../../state/cart';

interface Props {
  closeModal: () => void;
  /** Whether the shopper is in a store and pays without a till. */
  isSelfCheckout?: boolean;
  /** Button that leads to the next step. */
  button: ReactNode;
}

export function PriceBreakupTitle() {
  const { totalUnitCount: units } = useSelector(getCartTotalProductsAndQtySelector);
  return (
    <>
      Price breakup
      <TitleNote>{`${units} ${units === 1 ? 'Product' : 'Products'}`}</TitleNote>
    </>
  );
}

export function CheckoutPriceBreakup({ closeModal, isSelfCheckout, button }: Props) {
  return (
    <View style={styles.content}>
      <BasketPriceBreakupEntries
        priceBreakupData={useSelector(isSelfCheckout ? getInstoreCheckoutPriceRows : getCheckoutPriceRows)}
        membershipSavingsData={useSelector(getMembershipSavingsSelector)}
        deliveryModeCode={useSelector(getCheckoutDeliveryModeCode)}
        closeModal={closeModal}
      />
      <View style={styles.total}>
        <TotalBar
          total={useSelector(getCheckoutTotal)}
          showShippingNote={!isSelfCheckout}
          linkLabel="Hide"
          onLinkPress={closeModal}
          button={button}
        />
      </View>
    </View>
  );
}

const styles = createStyles(({ palette }) => ({
  content: { gap: 16 },
  total: { paddingTop: 16, borderTopWidth: 1, borderTopColor: palette.divider },
}));

/** Names under which the web shop uses this code. */
export { CheckoutPriceBreakup as MobileQuickCheckoutPriceBreakUp };
