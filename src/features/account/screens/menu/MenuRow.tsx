import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { CapitalisedText } from '@/ui/views/CapitalisedText';
import { Icon, type IconName } from '@/ui/views/Icon';

interface Props {
  icon?: IconName;
  label: string;
  /** "head" for the row with the shopper's name, "inGroup" for a link inside a group. */
  look?: 'head' | 'inGroup';
  onPress: () => void;
  /** Whether the group below the row is open. Only set for rows that open a group. */
  isOpen?: boolean;
  testIDs: { row: string; icon?: string; label: string; sign?: string };
  /** Shown after the label. */
  children?: ReactNode;
}

export function MenuRow({ icon, label, look, onPress, isOpen, testIDs, children }: Props) {
  const Label = look === 'head' ? CapitalisedText : Text;
  return (
    <Pressable
      testID={testIDs.row}
      style={({ pressed }) => [styles.row, look === 'head' && styles.headRow, pressed && styles.pressed]}
      onPress={onPress}
      accessibilityRole="button"
      aria-expanded={isOpen}
    >
      {icon && <Icon name={icon} color={theme.palette.text.primary} testID={testIDs.icon} />}
      <View style={styles.texts}>
        <Label testID={testIDs.label} style={[styles.label, look && styles[look]]} numberOfLines={2}>
          {label}
        </Label>
        {children}
      </View>
      {isOpen === undefined ? (
        <Icon name="chevron" size={18} color={theme.palette.text.secondary} />
      ) : (
        <Text testID={testIDs.sign} style={styles.sign} aria-hidden>
          {isOpen ? '-' : '+'}
        </Text>
      )}
    </Pressable>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  row: {
    minHeight: 56,
    marginHorizontal: 16,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    borderBottomWidth: 1,
    borderBottomColor: palette.divider,
  },
  headRow: { borderBottomWidth: 0 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 4 },
  label: {
    flexShrink: 1,
    fontFamily: typography.fontFamilyMedium,
    fontSize: 16,
    lineHeight: 22,
    color: palette.text.primary,
  },
  head: {
    ...typography.h4,
    // Leaves the right side of the background pattern visible.
    maxWidth: '78%',
    lineHeight: 30,
    color: palette.text.primary,
  },
  inGroup: { ...texts.body, paddingLeft: 16 },
  sign: { ...texts.heading, width: 18, textAlign: 'center', fontSize: 22 },
}));
