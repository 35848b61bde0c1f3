import { StyleSheet, View } from 'react-native';
import { createStyles } from '@/ui/theme';

/** Nothing is left to pay: over the ways to pay, which show through and take no taps. */
export const ZeroCostVeil = () => (
  <View testID="PAYMENT_ZEROCOST_WRAPPER" style={StyleSheet.absoluteFill}>
    <View testID="PAYMENT_ZEROCOST_CONTAINER" style={styles.veil} />
  </View>
);

const styles = createStyles(({ palette }) => ({
  veil: { flex: 1, opacity: 0.94, backgroundColor: palette.background.white },
}));
