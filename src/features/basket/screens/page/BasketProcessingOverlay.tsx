import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';
import { isBasketProcessing } from '../../state/page';

/**
 * Covers the basket while it changes, because the old prices may be wrong and the shopper must not tap the old items.
 */
export const BusyOverlay = () => (
  <View style={styles.overlay} testID="basket_loader" aria-busy>
    <Spinner style={styles.spinner} />
  </View>
);

export const BasketProcessingOverlay = () => useSelector(isBasketProcessing) && <BusyOverlay />;

const styles = createStyles(({ palette }) => ({
  overlay: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    backgroundColor: palette.background.white,
    opacity: 0.6,
  },
  spinner: { flex: 1 },
}));

/** Names under which the web shop uses this code. */
export { BasketProcessingOverlay as BasketLoader };
