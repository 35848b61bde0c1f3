import { useEffect, useEffectEvent } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { getCheckoutCart } from '@/features/checkout/state/cart';
import { CheckoutEventType, getPaymentEventData } from '@/services/reports/checkoutEventData';
import { reportCheckoutEvent } from '@/services/reports/shoppingEvents';
import { createStyles } from '@/ui/theme';
import { CheckboxIcon } from '@/ui/views/CheckboxIcon';
import { changeCreditUse } from '../../state/deductions';
import { getMyCreditsSectionDetails } from '../../state/selectors';

const reportCreditUse = () =>
  void reportCheckoutEvent(getPaymentEventData({ eventType: CheckoutEventType.SELECT_MY_CREDITS }));

function CreditCheckbox({ amount }: { amount: number }) {
  const dispatch = useDispatch();
  const isUsed = useSelector(getCheckoutCart).myCreditsAmount > 0;
  // The order uses credit by default, so its use is also reported when the page opens.
  const reportDefaultUse = useEffectEvent(() => isUsed && reportCreditUse());
  useEffect(() => void reportDefaultUse(), []);
  const toggle = () => {
    dispatch(changeCreditUse({ walletSelected: !isUsed }));
    if (!isUsed) reportCreditUse();
  };
  return (
    <View testID="MyCreditsPaymentContainer">
      <Pressable
        style={({ pressed }) => [styles.choice, pressed && styles.pressed]}
        onPress={toggle}
        accessibilityRole="checkbox"
        aria-checked={isUsed}
      >
        <CheckboxIcon isChecked={isUsed} testID="MyCreditsCheckbox" />
        <Text testID="MyCreditsText" style={styles.label}>
          Use My Credits Rs. {amount}
        </Text>
      </Pressable>
    </View>
  );
}

/** Checkbox to pay with the shopper's credit at the shop. Hidden if they can't use any for this order. */
export function MyCredits() {
  const { show, amount } = useSelector(getMyCreditsSectionDetails);
  return show && <CreditCheckbox amount={amount} />;
}

const styles = createStyles(({ palette, texts }) => ({
  choice: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: palette.divider,
  },
  pressed: { opacity: 0.6 },
  label: { ...texts.body, flex: 1 },
}));
