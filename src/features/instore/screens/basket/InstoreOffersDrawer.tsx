import { useState } from 'react';
import { Keyboard, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { DrawerSheet } from '@/features/basket/screens/drawers/DrawerSheet';
import { VoucherCodeForm } from '@/features/basket/screens/vouchers/VoucherCodeForm';
import { useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { applyCouponRequest, removeCouponRequest } from '../../state/requests';
import { getAppliedCouponCode, getPotentialPromotions } from '../../state/selectors';

/** Applies or removes a coupon code. The basket can have only one. */
function CouponForm() {
  const appliedCode = useSelector(getAppliedCouponCode);
  const applyRequest = useSubmit(applyCouponRequest);
  const removeRequest = useSubmit(removeCouponRequest);
  const [enteredCode, setEnteredCode] = useState('');

  const isLoading = applyRequest.fetching || removeRequest.fetching;
  const hasApplyFailed = !!applyRequest.error;
  const couponCode = appliedCode || enteredCode;
  const canSubmit = couponCode !== '' && !isLoading && !hasApplyFailed;
  const changeCode = (text: string) => {
    setEnteredCode(text.trim());
    applyRequest.clearResponse();
  };
  const submit = () => {
    if (!canSubmit) return;
    Keyboard.dismiss();
    if (appliedCode) {
      changeCode('');
      removeRequest.send({ couponCode });
    } else applyRequest.send({ couponCode });
  };
  const resultMessage = hasApplyFailed ? 'Invalid coupon code' : 'Coupon code applied successfully!';
  return (
    <VoucherCodeForm
      label="Enter voucher code"
      code={couponCode}
      onType={changeCode}
      onClear={() => changeCode('')}
      isApplied={!!appliedCode}
      onSubmit={submit}
      button={
        <Button
          label={appliedCode ? 'Remove' : 'Apply'}
          busy={isLoading}
          disabled={!canSubmit}
          onPress={submit}
        />
      }
      message={applyRequest.fetched ? resultMessage : ''}
      isRejected={hasApplyFailed}
    />
  );
}

export function InstoreOffersDrawer({ onClose }: { onClose: () => void }) {
  const offers = useSelector(getPotentialPromotions);
  return (
    <DrawerSheet title="Coupon codes" onClose={onClose} foot={<Button label="OKAY" onPress={onClose} />}>
      <CouponForm />
      <Text style={styles.quiet}>Note: Only one coupon can be used per shopping</Text>
      {offers.length > 0 && (
        <View style={styles.offers}>
          <Text style={styles.title} accessibilityRole="header">
            Store offers
          </Text>
          <Text style={styles.note}>
            We selected best offer for you. Please go to the price details to see the details.
          </Text>
          {offers.map(({ discountCode, message }, index) => (
            <View key={discountCode + message} style={[styles.offer, index > 0 && styles.divided]}>
              <Text style={styles.strong}>{discountCode}</Text>
              <Text style={styles.quiet}>{message}</Text>
            </View>
          ))}
        </View>
      )}
    </DrawerSheet>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  offers: {
    marginHorizontal: -16,
    paddingHorizontal: 16,
    paddingTop: 16,
    gap: 8,
    borderTopWidth: 6,
    borderTopColor: palette.background.grey1,
  },
  title: texts.title,
  note: { ...texts.body, padding: 12, borderRadius: 8, backgroundColor: brandTint },
  offer: { paddingVertical: 12, gap: 2 },
  divided: { borderTopWidth: 1, borderTopColor: palette.divider },
  strong: texts.strong,
  quiet: texts.secondary,
}));

/** Names under which the web shop uses this code. */
export { InstoreOffersDrawer as InstoreOffersContainer };
