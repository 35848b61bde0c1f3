import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import {
  getAppliedCartPromotion,
  getCartPromoVoucherList,
  getCartTotalPrice,
  getInvalidVouchers,
  getTotalItems,
} from '../../state/cart';
import { BasketApplyVoucherSection } from './BasketApplyVoucherSection';
import { BasketPromoVoucherSection } from './BasketPromoVoucherSection';
import { CartOffersAndDiscounts } from './CartOffersAndDiscounts';
import { hasNewOffersSection } from './usePromoCodes';

/**
 * Checks whether the total is too low for every offer. Returns false if the shopper may want to remove a voucher,
 * because the list of offers also lets them do that.
 */
function isTotalTooLowForAllOffers(state: RootState) {
  const offers = getCartPromoVoucherList(state);
  const hasAppliedOffer = getAppliedCartPromotion(state)?.type === 'PromotionVoucher';
  const hasInvalidVouchers = getInvalidVouchers(state).length > 0;
  if (!offers.length || hasAppliedOffer || hasInvalidVouchers) return false;
  return offers.every(({ threshold }) => getCartTotalPrice(state) < Number(threshold));
}

const VoucherCodeSection = () => (
  <View style={styles.form}>
    <Text style={styles.title} accessibilityRole="header">
      Promo codes
    </Text>
    <BasketApplyVoucherSection />
  </View>
);

/** Section of the basket page for promo codes and vouchers. Looks different in each shop. */
export function PromoCodesSection() {
  const isEmpty = useSelector(getTotalItems) === 0;
  const isNewOffersSection = useSelector(hasNewOffersSection);
  const isTotalTooLow = useSelector(isTotalTooLowForAllOffers);
  const isNesterra = isNesterraConcept(BUILD_CONCEPT);
  if (isEmpty) return null;
  // In the Nesterra shop, the shopper can enter the code of a voucher even if there is no offer to choose from.
  if (isNesterra && isTotalTooLow) return <VoucherCodeSection />;
  return isNewOffersSection && !isNesterra ? <CartOffersAndDiscounts /> : <BasketPromoVoucherSection />;
}

const styles = createStyles(({ palette, texts }) => ({
  form: { padding: 16, gap: 12, borderBottomWidth: 6, borderBottomColor: palette.background.grey1 },
  title: texts.title,
}));
