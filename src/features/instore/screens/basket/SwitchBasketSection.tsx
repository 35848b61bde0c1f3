/** Tabs for the online basket and the basket in the store. */
import { Pressable, Text, View } from 'react-native';
import { replaceScreen } from '@/services/navigation/navigation';
import { createStyles } from '@/ui/theme';
import { reportCartEvent } from './reportCartEvent';

function openOnlineBasket() {
  reportCartEvent('Clicked on online basket');
  replaceScreen('/in/en/cart');
}

export const SwitchBasketSection = () => (
  <View style={styles.bar} role="tablist">
    <Pressable
      role="tab"
      aria-selected={false}
      onPress={openOnlineBasket}
      style={({ pressed }) => [styles.basket, pressed && styles.pressed]}
    >
      <Text style={styles.label}>Online Basket</Text>
    </Pressable>
    <View role="tab" aria-selected accessible style={[styles.basket, styles.current]}>
      <Text style={styles.currentLabel}>In Store Basket</Text>
    </View>
  </View>
);

const styles = createStyles(({ palette, texts }) => ({
  bar: { flexDirection: 'row', backgroundColor: palette.background.grey1 },
  basket: {
    flex: 1,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderBottomColor: palette.background.grey1,
  },
  current: { borderBottomColor: palette.primary.main, backgroundColor: palette.background.white },
  pressed: { opacity: 0.6 },
  label: texts.body,
  currentLabel: texts.strong,
}));
