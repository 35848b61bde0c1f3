import { Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BUILD_CONCEPT } from '@/config/build';
import { createStyles } from '@/ui/theme';
import { Button } from '@/ui/views/Button';
import { TextLink } from '@/ui/views/TextLink';
import { getCartData, getCartTotalPrice, getCheckoutCTADisableState } from '../../state/cart';

interface Props {
  /** Leads to the rows that the total is made of, or away from them. */
  link: string;
  onLink: () => void;
  onProceed: () => void;
}

/** The sum, and the way on. */
export function Total({ link, onLink, onProceed }: Props) {
  const total = useSelector(getCartTotalPrice);
  const isDisabled = useSelector(getCheckoutCTADisableState);
  const { shippingCharges } = useSelector(getCartData);
  return (
    <View style={styles.bar}>
      <View style={styles.texts}>
        <Text style={styles.small} numberOfLines={2}>
          <Text style={styles.label}>Total</Text>
          {!shippingCharges && BUILD_CONCEPT !== 'auralis' && ' (Shipping charges may apply)'}
        </Text>
        <View style={styles.line}>
          <Text style={styles.total}>₹{total}</Text>
          <TextLink label={link} onPress={onLink} />
        </View>
        <Text style={styles.small}>Inclusive of all taxes</Text>
      </View>
      <View style={styles.button}>
        <Button label="PROCEED" disabled={isDisabled} onPress={onProceed} />
      </View>
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: texts.strong,
  total: { ...texts.heading, fontSize: 22, lineHeight: 28 },
  small: texts.small,
  button: { width: 150 },
}));
