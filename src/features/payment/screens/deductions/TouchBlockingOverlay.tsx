import { StyleSheet, View } from 'react-native';
import { createStyles } from '@/ui/theme';

/** Covers the payment methods if nothing is left to pay. They remain faintly visible, but can't be tapped. */
export const TouchBlockingOverlay = () => (
  <View testID="PAYMENT_ZEROCOST_WRAPPER" style={StyleSheet.absoluteFill}>
    <View testID="PAYMENT_ZEROCOST_CONTAINER" style={styles.overlay} />
  </View>
);

const styles = createStyles(({ palette }) => ({
  overlay: { flex: 1, opacity: 0.94, backgroundColor: palette.background.white },
}));
