import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { InstallmentDialog } from '@/features/product/screens/offers/InstallmentDialog';
import { createStyles } from '@/ui/theme';
import { HelpIcon } from '@/ui/views/HelpIcon';
import { Icon } from '@/ui/views/Icon';
import { getCartEligibilityForEmiStatus } from '../../state/cart';

/** Shows that the shopper can pay for this order in monthly instalments, and which banks offer them. */
export function BasketEMISection() {
  const isEligible = useSelector(getCartEligibilityForEmiStatus);
  const [isOpen, setOpen] = useState(false);
  const [areBanksShown, setBanksShown] = useState(false);
  if (!isEligible) return null;
  return (
    <View style={styles.section}>
      <Pressable
        onPress={() => setOpen(!isOpen)}
        accessibilityRole="button"
        aria-expanded={isOpen}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <Icon name="card" size={20} />
        <Text style={styles.title}>Your order is eligible for installments</Text>
        <View style={isOpen ? styles.up : styles.down}>
          <Icon name="chevron" size={20} />
        </View>
      </Pressable>
      {isOpen && (
        <Pressable onPress={() => setBanksShown(true)} accessibilityRole="button" style={styles.row}>
          <Text style={styles.text}>Congrats! You can pay for this order in easy installments.</Text>
          <HelpIcon />
        </Pressable>
      )}
      <InstallmentDialog
        from="cart"
        showDialog={areBanksShown}
        onClickCloseDialog={() => setBanksShown(false)}
      />
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  section: { paddingHorizontal: 16, borderBottomWidth: 6, borderBottomColor: palette.background.grey1 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12 },
  pressed: { opacity: 0.6 },
  title: { ...texts.strong, flex: 1 },
  text: { ...texts.body, flexShrink: 1 },
  down: { transform: [{ rotate: '90deg' }] },
  up: { transform: [{ rotate: '-90deg' }] },
}));
