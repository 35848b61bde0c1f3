import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { arePaymentSectionsShown } from '@/features/checkout/state/page';
import { NavigationService } from '@/services/navigation/navigationService';
import type { RootState } from '@/shell/store/reducers';
import { createStyles } from '@/ui/theme';
import { statusColors } from '@/ui/theme/statusColors';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { Button } from '@/ui/views/Button';
import { NoticeCard } from '@/ui/views/NoticeCard';
import { TextButton } from '@/ui/views/TextButton';
import { reloadInstoreBillingDetails } from '../../state/paymentRequests';

/**
 * Shows why the shopper can't pay in the store, and a button that leads to the basket or tries again. The notice is above
 * the payment methods if there are any, and fills the page otherwise.
 */
export function InstorePaymentNotice() {
  const dispatch = useDispatch();
  const isAbovePaymentSections = useSelector(arePaymentSectionsShown);
  const { show, notifyMessage, ctaComponent } = useSelector(
    ({ checkout }: RootState) => checkout.quickCheckout.pageHeaderNotification,
  );
  if (!show) return null;

  const basketButton = { label: 'Go to basket', onPress: NavigationService.returnToCart };
  const button = {
    GO_TO_CART: basketButton,
    GO_TO_INSTORE_CART: basketButton,
    REFRESH_PAGE: { label: 'Try again', onPress: () => dispatch(reloadInstoreBillingDetails()) },
  }[ctaComponent as string];
  if (isAbovePaymentSections) {
    return (
      <View style={styles.strip}>
        <AnnouncedText style={styles.stripText}>{notifyMessage}</AnnouncedText>
        {button && <TextButton {...button} />}
      </View>
    );
  }
  return (
    <View style={styles.page}>
      <NoticeCard icon="store">
        <AnnouncedText style={styles.cardText}>{notifyMessage}</AnnouncedText>
        {button && <Button {...button} />}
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
  stripText: { ...texts.body, flex: 1, color: statusColors.bad },
  page: { padding: 16 },
  cardText: { ...texts.body, textAlign: 'center' },
}));
