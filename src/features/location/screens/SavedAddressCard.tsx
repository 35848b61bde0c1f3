import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import {
  getBackgroundGreenColor,
  getBorderLightSageColor,
  getGreenBorderColor,
} from '@/ui/theme/paletteColors';
import { CapitalisedText } from '@/ui/views/CapitalisedText';
import type { Address } from '../state/addresses';

export const CARD_WIDTH = 300;

interface Props {
  address: Address;
  onPress: () => void;
  isSelected: boolean;
  /** Whether the shopper has chosen this address, but the shop doesn't deliver there. */
  isNotServed: boolean;
}

export function SavedAddressCard({ address, onPress, isSelected, isNotServed }: Props) {
  const { firstName = '', lastName = '', line1 = '', line2, town = '', region, postalCode = '' } = address;
  const statusStyle = isNotServed ? styles.notServed : isSelected && styles.selected;
  return (
    <Pressable
      style={({ pressed }) => [styles.card, statusStyle, pressed && styles.pressed]}
      onPress={onPress}
      accessibilityRole="radio"
      aria-checked={isSelected && !isNotServed}
      testID={`personalization_saved_address_${address.id}`}
    >
      <View style={styles.nameRow}>
        <CapitalisedText style={styles.name} numberOfLines={1}>
          {`${firstName} ${lastName}`.trim()}
        </CapitalisedText>
        {address.defaultAddress && <Text style={styles.badge}>DEFAULT</Text>}
      </View>
      <CapitalisedText style={styles.text} numberOfLines={2}>
        {line2 ? `${line1}, ${line2}` : line1}
      </CapitalisedText>
      <CapitalisedText style={styles.text} numberOfLines={1}>
        {`${town}, ${region?.name ?? ''}: ${postalCode}`.toLowerCase()}
      </CapitalisedText>
      {!!address.cellphone && (
        <Text style={styles.text} numberOfLines={1}>{`Mobile Number: ${address.cellphone}`}</Text>
      )}
    </Pressable>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  card: {
    width: CARD_WIDTH,
    padding: 14,
    gap: 4,
    borderWidth: 1.5,
    borderStyle: 'dotted',
    borderRadius: 8,
    borderColor: getBorderLightSageColor(theme),
  },
  selected: {
    borderColor: getGreenBorderColor(theme),
    backgroundColor: getBackgroundGreenColor(theme),
  },
  notServed: { borderColor: palette.common.errorIcon },
  pressed: { opacity: 0.7 },
  nameRow: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  name: { flexShrink: 1, ...texts.strong },
  badge: {
    flexShrink: 0,
    paddingHorizontal: 6,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 10,
    lineHeight: 18,
    borderRadius: 4,
    color: palette.text.primary,
    backgroundColor: palette.common.offWhite,
    overflow: 'hidden',
  },
  text: {
    fontFamily: typography.fontFamily,
    fontSize: 13,
    lineHeight: 18,
    color: palette.text.link,
  },
}));
