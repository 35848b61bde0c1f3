import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { getHiddenProps } from '@/ui/views/Overlay';
import { isUpiAppPaymentPending } from '../../state/selectors';

/**
 * Disables its content while the shopper pays in a UPI app. Otherwise they could change the cart in the meantime, or
 * pay for it twice.
 */
export function DisabledWhilePaying({ children }: { children: ReactNode }) {
  const isPaying = useSelector(isUpiAppPaymentPending);
  return (
    <>
      {isPaying && (
        <AnnouncedText style={styles.reason}>
          We're waiting for your payment in the UPI app. You can't make changes here until it's done.
        </AnnouncedText>
      )}
      <View style={isPaying && styles.disabled} {...getHiddenProps(isPaying)}>
        {children}
      </View>
    </>
  );
}

const styles = createStyles(({ texts }) => ({
  reason: { ...texts.body, paddingHorizontal: 16, paddingVertical: 12, backgroundColor: brandTint },
  disabled: { opacity: 0.4 },
}));
