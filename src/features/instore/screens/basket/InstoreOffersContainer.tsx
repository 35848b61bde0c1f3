import { useState } from 'react';
import { Keyboard, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { DrawerSheet } from '@/features/basket/screens/drawers/DrawerSheet';
import { CodeForm } from '@/features/basket/screens/vouchers/CodeForm';
import { useSubmit } from '@/services/useRequest';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { Button } from '@/ui/views/Button';
import { applyCouponRequest, removeCouponRequest } from '../../state/requests';
import { getAppliedCouponCode, getPotentialPromotions } from '../../state/selectors';

/** One coupon at a time can be on the basket. */
function CouponForm() {
  const applied = useSelector(getAppliedCouponCode);
  const application = useSubmit(applyCouponRequest);
  const removal = useSubmit(removeCouponRequest);
  const [typed, setTyped] = useState('');

  const isAsking = application.fetching || removal.fetching;
  const isRefused = !!application.error;
  const couponCode = applied || typed;
  const isReady = couponCode !== '' && !isAsking && !isRefused;
  const type = (text: string) => {
    setTyped(text.trim());
    application.forget();
  };
  const change = () => {
    if (!isReady) return;
    Keyboard.dismiss();
    if (applied) {
      type('');
      removal.send({ couponCode });
    } else application.send({ couponCode });
  };
  const outcome = isRefused ? 'Invalid coupon code' : 'Coupon code applied successfully!';
  return (
    <CodeForm
      label="Enter voucher code"
      code={couponCode}
      onType={type}
      onClear={() => type('')}
      isApplied={!!applied}
      onSubmit={change}
      button={
        <Button label={applied ? 'Remove' : 'Apply'} busy={isAsking} disabled={!isReady} onPress={change} />
      }
      message={application.fetched ? outcome : ''}
      isRefused={isRefused}
    />
  );
}

export function InstoreOffersContainer({ onClose }: { onClose: () => void }) {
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
          {offers.map(({ discountCode, message }, at) => (
            <View key={discountCode + message} style={[styles.offer, at > 0 && styles.next]}>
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
  next: { borderTopWidth: 1, borderTopColor: palette.divider },
  strong: texts.strong,
  quiet: texts.quiet,
}));
