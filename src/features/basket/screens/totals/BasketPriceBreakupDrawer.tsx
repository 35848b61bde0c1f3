import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { DELIVERS_FURNITURE } from '@/features/checkout/state/deliverySlots';
import { reportPriceDrawer } from '@/services/reports/cartEventData';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Icon } from '@/ui/views/Icon';
import {
  getBasketCart,
  getDeliveryModeCode,
  getFreeShippingDeficiencyAmount,
  getGiftCardDiscountAmountSelector,
  getPriceBreakupRows,
  getTotalUnitCount,
} from '../../state/cart';
import { hideCartDrawer } from '../../state/page';
import { getMembershipSavingsDetails, PRICE_LABELS } from '../../state/priceBreakup';
import { DrawerSheet } from '../drawers/DrawerSheet';
import { BasketPriceBreakupEntries } from './BasketPriceBreakupEntries';
import { BasketTotal } from './BasketTotal';
import { useProceedToCheckout } from './useProceedToCheckout';

/** Shows how much is missing for free shipping. Hidden if the shopper uses a gift card, which changes the total. */
function FreeShippingCard() {
  const missingAmount = useSelector(getFreeShippingDeficiencyAmount);
  const usesGiftCard = useSelector(getGiftCardDiscountAmountSelector) > 0;
  if (!missingAmount || usesGiftCard) return null;
  return (
    <View style={styles.card}>
      <Icon name="parcel" size={20} />
      <Text style={styles.text}>
        Add items worth<Text style={styles.strong}>{` ₹${missingAmount} to get free shipping!`}</Text>
      </Text>
    </View>
  );
}

export function BasketPriceBreakupDrawer() {
  const dispatch = useDispatch();
  const units = useSelector(getTotalUnitCount);
  // Shops without their own furniture van show the delivery charge for furniture only in the checkout.
  const rows = useSelector(getPriceBreakupRows).filter(
    ({ label }) => DELIVERS_FURNITURE || label !== PRICE_LABELS.FURNITURE_SHIPPING,
  );
  const close = () => dispatch(hideCartDrawer());
  const closeAndReport = () => {
    close();
    const isOpen = false;
    void reportPriceDrawer(isOpen, 'SHOW_PRICE_BREAKUP_DRAWER');
  };
  // Only two ways to close the sheet are reported: the Back button and "Hide".
  return (
    <DrawerSheet title="Price breakup" note={`${units} Products`} onBack={closeAndReport}>
      <BasketPriceBreakupEntries
        priceBreakupData={rows}
        membershipSavingsData={getMembershipSavingsDetails(useSelector(getBasketCart))}
        deliveryModeCode={useSelector(getDeliveryModeCode)}
        closeModal={close}
      />
      <FreeShippingCard />
      <View style={styles.total}>
        <BasketTotal
          linkLabel="Hide"
          onLinkPress={closeAndReport}
          onProceed={useProceedToCheckout('drawer')}
        />
      </View>
    </DrawerSheet>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    padding: 12,
    borderRadius: 8,
    backgroundColor: '#EDF8F2',
  },
  text: { ...texts.body, flexShrink: 1 },
  strong: { ...texts.strong, color: statusColors.good },
  total: { paddingTop: 16, borderTopWidth: 1, borderTopColor: palette.divider },
}));

/** Names under which the web shop uses this code. */
export { FreeShippingCard as GetFreeShippingCard };
