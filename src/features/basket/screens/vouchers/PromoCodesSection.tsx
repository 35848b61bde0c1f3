/** Section of the basket page for promo codes and vouchers. Depending on the shop, it looks different. */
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
  getInvalidVouchersMessage,
  getTotalItems,
} from '../../state/cart';
import { BasketApplyVoucherSection } from './BasketApplyVoucherSection';
import { BasketPromoVoucherSection } from './BasketPromoVoucherSection';
import { CartOffersAndDiscounts } from './CartOffersAndDiscounts';
import { getShowNewPromoCodeOffer } from './usePromoCodes';

/** Checks whether the total is too low for all offers, so that the shopper can't choose one yet. */
function isBelowAllThresholds(state: RootState) {
  const offers = getCartPromoVoucherList(state);
  return (
    offers.length > 0 &&
    !getInvalidVouchersMessage(state) &&
    getAppliedCartPromotion(state)?.type !== 'PromotionVoucher' &&
    offers.every(({ threshold }) => getCartTotalPrice(state) < Number(threshold))
  );
}

export function PromoCodesSection() {
  const isEmpty = useSelector(getTotalItems) === 0;
  const showNewPromoCodeOffer = useSelector(getShowNewPromoCodeOffer);
  const canOnlyEnterVoucher = useSelector(isBelowAllThresholds);
  const isHomeShop = isNesterraConcept(BUILD_CONCEPT);
  if (isEmpty) return null;
  if (!isHomeShop && showNewPromoCodeOffer) return <CartOffersAndDiscounts />;
  if (!isHomeShop || !canOnlyEnterVoucher) return <BasketPromoVoucherSection />;
  return (
    <View style={styles.form}>
      <Text style={styles.title} accessibilityRole="header">
        Promo codes
      </Text>
      <BasketApplyVoucherSection />
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  form: { padding: 16, gap: 12, borderBottomWidth: 6, borderBottomColor: palette.background.grey1 },
  title: texts.title,
}));
