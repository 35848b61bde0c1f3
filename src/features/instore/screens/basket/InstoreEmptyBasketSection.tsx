import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/shell/store/reducers';
import { RemoteImage } from '@/ui/images/RemoteImage';
import { getEmptyBasketIcon } from '@/ui/images/shopImages';
import { createStyles } from '@/ui/theme';
import { isSelfCheckoutUnavailable, isShopperNearStore } from '../../state/selectors';

export const FAR_AWAY_MESSAGE =
  'You seem to be far away from the store. Please visit your nearby store to scan and add products to your basket.';
export const NOT_AVAILABLE_MESSAGE =
  "We're sorry, Instore experience is currently not available in this store";

function getEmptyBasketMessage(state: RootState) {
  if (isSelfCheckoutUnavailable(state)) return NOT_AVAILABLE_MESSAGE;
  return isShopperNearStore(state)
    ? 'There are no items in your instore basket. Please scan and add products to your instore cart.'
    : FAR_AWAY_MESSAGE;
}

export const InstoreEmptyBasketSection = () => (
  <View style={styles.section}>
    <RemoteImage source={getEmptyBasketIcon()} fit="contain" alt="Empty Basket Icon" style={styles.picture} />
    <Text style={styles.title} accessibilityRole="header">
      Empty Basket
    </Text>
    <Text style={styles.text}>{useSelector(getEmptyBasketMessage)}</Text>
  </View>
);

const styles = createStyles(({ texts }) => ({
  section: { alignItems: 'center', gap: 12, paddingTop: 48, paddingBottom: 32, paddingHorizontal: 32 },
  picture: { width: 222, height: 123 },
  title: texts.heading,
  text: { ...texts.secondary, textAlign: 'center' },
}));
