import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { scaleWithFont } from '@/ui/theme/fontScale';
import { CompactText } from '@/ui/views/CompactText';
import { TextButton } from '@/ui/views/TextButton';

interface Props {
  /** Undefined until the total is known. */
  total: number | undefined;
  showShippingNote: boolean;
  /** Text of the link that shows or hides the rows of the price breakup. */
  linkLabel: string;
  onLinkPress: () => void;
  /** Button for the next step, such as "PROCEED". */
  button: ReactNode;
  /** Prefix of the test ids. */
  testID?: string;
}

/** Shows the total and the button for the next step, below a basket, the checkout or a price breakup. */
export function TotalBar(props: Props) {
  const { total, showShippingNote, linkLabel, onLinkPress, button, testID } = props;
  const getTestID = (part: string) => testID && `${testID}_${part}`;
  return (
    <View testID={getTestID('price_section')} style={styles.band}>
      <View testID={getTestID('price_info_container')} style={styles.texts}>
        <CompactText testID={getTestID('total_label_container')} style={styles.small} numberOfLines={2}>
          <Text testID={getTestID('total_label')} style={styles.label}>
            Total
          </Text>
          {showShippingNote && (
            <Text testID={getTestID('shipping_text')} style={styles.hint}>
              {' (Shipping charges may apply)'}
            </Text>
          )}
        </CompactText>
        <View testID={getTestID('price_row')} style={styles.line}>
          <CompactText testID={getTestID('price_value')} style={styles.total}>
            {total !== undefined && `₹${total}`}
          </CompactText>
          <TextButton
            label={linkLabel}
            onPress={onLinkPress}
            testID={getTestID('details_button')}
            labelTestID={getTestID('details_text')}
          />
        </View>
        <CompactText testID={getTestID('tax_info')} style={styles.small}>
          Inclusive of all taxes
        </CompactText>
      </View>
      <View testID={getTestID('button_container')} style={styles.button}>
        {button}
      </View>
    </View>
  );
}

const styles = createStyles(({ texts }) => ({
  band: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  texts: { flex: 1, minWidth: scaleWithFont(112) },
  line: { minHeight: 28, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  label: texts.strong,
  total: { ...texts.heading, fontSize: 22, lineHeight: 28 },
  small: texts.small,
  /** Small enough to fit beside the label on most phones, in the font of every shop. */
  hint: { fontSize: 11 },
  button: { width: 150, marginLeft: 'auto' },
}));
