import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { isNesterraConcept } from '@/config/shops';
import { reportPromoCodeEvent } from '@/services/reports/cartEventData';
import { createStyles, theme } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { Icon } from '@/ui/views/Icon';
import {
  getAppliedCartPromotion,
  getInvalidVouchersMessage,
  getVoucherSavingsMessage,
} from '../../state/cart';
import { showCartDrawer } from '../../state/page';

interface Props {
  title: string;
  text?: string;
  /** Whether the text says how much the shopper saves. Such a text is green. */
  isSavingsText: boolean;
  /** Message about vouchers that the shopper must remove before the checkout. */
  warning?: string;
  link: string;
  onPress: () => void;
}

/** Card with a short text about the offers. A tap on it opens the list of all offers. */
export const OffersCard = ({ title, text, isSavingsText, warning, link, onPress }: Props) => (
  <Pressable
    accessibilityRole="button"
    onPress={onPress}
    style={({ pressed }) => [styles.card, pressed && styles.pressed]}
  >
    <Icon name="gift" size={28} color={theme.palette.text.primary} />
    <View style={styles.texts}>
      <Text style={styles.title}>{title}</Text>
      {!!text && (
        <Text style={[styles.text, isSavingsText && styles.saved]} numberOfLines={2}>
          {text}
        </Text>
      )}
      {!!warning && <Text style={styles.warning}>{warning}</Text>}
    </View>
    <Text style={styles.link}>{link}</Text>
  </Pressable>
);

/** Shows how much the vouchers on the basket save, and opens the list of all offers. */
export function BasketPromoVoucherSection() {
  const dispatch = useDispatch();
  const savingsMessage = useSelector(getVoucherSavingsMessage);
  const invalidVouchersMessage = useSelector(getInvalidVouchersMessage);
  const appliedType = useSelector(getAppliedCartPromotion)?.type;
  // In the Nesterra shop, refund vouchers don't count as applied offers.
  const countsAsOffer = appliedType === 'PromotionVoucher' || !isNesterraConcept(BUILD_CONCEPT);
  // Invalid vouchers are still on the basket, although they save nothing. The shopper must remove or change them.
  const hasVouchersToChange = !!invalidVouchersMessage || (!!savingsMessage && countsAsOffer);
  const hint = invalidVouchersMessage ? '' : 'Choose and apply voucher in 2 simple steps';
  const open = () => {
    dispatch(showCartDrawer({ type: 'SHOW_PROMOCODE_DRAWER' }));
    void reportPromoCodeEvent({ eventType: 'PROMO_SECTION_CLICK' });
  };
  return (
    <OffersCard
      title={hasVouchersToChange ? 'Offer(s) Applied' : 'Offers for you !'}
      text={savingsMessage || hint}
      isSavingsText={!!savingsMessage}
      warning={invalidVouchersMessage}
      link={hasVouchersToChange ? 'Change' : 'Select'}
      onPress={open}
    />
  );
}

const styles = createStyles(({ palette, texts }) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderBottomWidth: 6,
    borderBottomColor: palette.background.grey1,
  },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  title: texts.title,
  text: texts.secondary,
  saved: { color: statusColors.good },
  warning: texts.error,
  link: {
    ...texts.strong,
    textDecorationLine: 'underline',
    textDecorationColor: palette.primary.main,
  },
}));
