import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getEnablePaymentSectionsStatus } from '@/features/checkout/state/page';
import { NavigationService } from '@/services/navigation/navigationService';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Button } from '@/ui/views/Button';
import { NoticeCard } from '@/ui/views/NoticeCard';
import { TextLink } from '@/ui/views/TextLink';
import { onAfterSelfCheckoutPageLoadAction } from '../../state/paymentRequests';

/** What keeps the shopper from paying, and how they can go on: above the ways to pay, or in their place. */
export function PaymentNotice() {
  const dispatch = useDispatch();
  const isPaying = useSelector(getEnablePaymentSectionsStatus);
  const { show, notifyMessage, ctaComponent } = useSelector(
    ({ checkout }: RootState) => checkout.quickCheckout.pageHeaderNotification,
  );
  if (!show) return null;
  const toBasket = { label: 'Go to basket', onPress: NavigationService.returnToCart };
  const wayOn = {
    GO_TO_CART: toBasket,
    GO_TO_INSTORE_CART: toBasket,
    REFRESH_PAGE: { label: 'Try again', onPress: () => dispatch(onAfterSelfCheckoutPageLoadAction()) },
  }[ctaComponent as string];
  return isPaying ? (
    <View style={styles.strip}>
      <AnnouncedText style={styles.problem}>{notifyMessage}</AnnouncedText>
      {wayOn && <TextLink {...wayOn} />}
    </View>
  ) : (
    <View style={styles.place}>
      <NoticeCard icon="store">
        <AnnouncedText style={styles.reason}>{notifyMessage}</AnnouncedText>
        {wayOn && <Button {...wayOn} />}
      </NoticeCard>
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingHorizontal: 16,
    paddingVertical: 12,
    backgroundColor: palette.background.lightRed,
  },
  problem: { ...texts.body, flex: 1, color: statusColors.bad },
  place: { padding: 16 },
  reason: { ...texts.body, textAlign: 'center' },
}));
