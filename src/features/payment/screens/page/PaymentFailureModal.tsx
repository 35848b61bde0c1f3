import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getCheckoutModal, hidePaymentFailureModal } from '@/features/checkout/state/page';
import { haptics } from '@/services/alerts/haptics';
import { Loader } from '@/services/alerts/loader';
import { createStyles, theme } from '@/ui/theme';
import { BottomSheet } from '@/ui/views/BottomSheet';
import { Button } from '@/ui/views/Button';
import { Icon } from '@/ui/views/Icon';
import { selectPaymentMethodAction } from '../../state/paymentMethods';
import { getSelectedPaymentMethodSelector } from '../../state/selectors';

const ID = 'PAYMENT_PAGE_FAILURE_MODAL';
const TITLE = 'Payment failed';

function PaymentFailureContent() {
  const dispatch = useDispatch();
  const method = useSelector(getSelectedPaymentMethodSelector);
  useEffect(() => {
    Loader.hide();
    haptics.triggerHapticFeedback('error');
  }, []);
  // Sends the method to the backend again, because the failed payment may have left the cart in any state.
  const tryOtherMethods = () => {
    dispatch(hidePaymentFailureModal());
    if (method) dispatch(selectPaymentMethodAction(method));
  };
  return (
    <View testID={`${ID}_CONTENT`} style={styles.content}>
      <View testID={`${ID}_ERROR_ICON`} style={styles.mark}>
        <Icon name="close" size={36} color={theme.palette.text.white} />
      </View>
      <View>
        <Text testID={`${ID}_TITLE`} style={styles.title} accessibilityRole="header">
          {TITLE}
        </Text>
        <Text testID={`${ID}_MESSAGE`} style={styles.text}>
          If the amount was deducted, it will be refunded in 5-7 working days.
        </Text>
      </View>
      <Button label="Try other methods" onPress={tryOtherMethods} testID={`${ID}_TRY_OTHER_METHODS_BUTTON`} />
    </View>
  );
}

/** Shows that the payment has failed. The shopper can only close the dialog with its button. */
export function PaymentFailureModal() {
  const isFocused = useIsFocused();
  const { showPaymentFailureModal } = useSelector(getCheckoutModal).paymentFailureModal;
  return (
    showPaymentFailureModal &&
    isFocused && (
      <BottomSheet title={TITLE} header={null} testID={`${ID}_CONTAINER`}>
        <PaymentFailureContent />
      </BottomSheet>
    )
  );
}

const styles = createStyles(({ palette, texts }) => ({
  content: { padding: 16, gap: 16 },
  mark: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 32,
    backgroundColor: palette.common.errorIcon,
  },
  title: texts.heading,
  text: texts.body,
}));
