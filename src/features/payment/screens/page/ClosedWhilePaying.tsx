import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { AnnouncedText } from '@/ui/views/AnnouncedText';
import { getHiddenProps } from '@/ui/views/Overlay';
import { getShowUpiIntentTimerLoaderData } from '../../state/selectors';

/** For what could change a cart, or pay for it again, while the shopper's UPI app is being asked about it. */
export function ClosedWhilePaying({ children }: { children: ReactNode }) {
  const isClosed = useSelector(getShowUpiIntentTimerLoaderData);
  return (
    <>
      {isClosed && (
        <AnnouncedText style={styles.reason}>
          We're waiting for your payment in the UPI app. You can't make changes here until it's done.
        </AnnouncedText>
      )}
      <View style={isClosed && styles.closed} {...getHiddenProps(isClosed)}>
        {children}
      </View>
    </>
  );
}

const styles = createStyles(({ texts }) => ({
  reason: { ...texts.body, paddingHorizontal: 16, paddingVertical: 12, backgroundColor: brandTint },
  closed: { opacity: 0.4 },
}));
