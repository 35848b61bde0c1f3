import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { createStyles } from '@/ui/theme';
import { Spinner } from '@/ui/views/Spinner';
import { getBasketProcessingStatus } from '../../state/page';

/**
 * Covers the basket while it changes, because the old prices may be wrong and the shopper must not tap the old items.
 */
export const BasketLoadingOverlay = () => (
  <View style={styles.overlay} testID="basket_loader" aria-busy>
    <Spinner style={styles.spinner} />
  </View>
);

export const BasketLoader = () => useSelector(getBasketProcessingStatus) && <BasketLoadingOverlay />;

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
