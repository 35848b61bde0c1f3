import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { CapitalisedText } from '@/ui/views/CapitalisedText';
import { Icon, type IconName } from '@/ui/views/Icon';

interface Props {
  icon?: IconName;
  label: string;
  /** "heading" for the row with the shopper's name, "groupLink" for a link inside a group. */
  variant?: 'heading' | 'groupLink';
  onPress: () => void;
  /** Whether the group below the row is open. Only set for rows that open a group. */
  isOpen?: boolean;
  testIDs: { row: string; icon?: string; label: string; plusMinus?: string };
  /** Shown after the label. */
  children?: ReactNode;
}

export function MenuRow({ icon, label, variant, onPress, isOpen, testIDs, children }: Props) {
  const isHeading = variant === 'heading';
  const isGroup = isOpen !== undefined;
  const Label = isHeading ? CapitalisedText : Text;
  return (
    <Pressable
      testID={testIDs.row}
      style={({ pressed }) => [styles.row, isHeading && styles.headingRow, pressed && styles.pressed]}
      onPress={onPress}
      accessibilityRole="button"
      aria-expanded={isOpen}
    >
      {icon && <Icon name={icon} color={theme.palette.text.primary} testID={testIDs.icon} />}
      <View style={styles.texts}>
        <Label testID={testIDs.label} style={[styles.label, variant && styles[variant]]} numberOfLines={2}>
          {label}
        </Label>
        {children}
      </View>
      {isGroup ? (
        <Text testID={testIDs.plusMinus} style={styles.plusMinus} aria-hidden>
          {isOpen ? '-' : '+'}
        </Text>
      ) : (
        <Icon name="chevron" size={18} color={theme.palette.text.secondary} />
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
  headingRow: { borderBottomWidth: 0 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 4 },
  label: {
    flexShrink: 1,
    fontFamily: typography.fontFamilyMedium,
    fontSize: 16,
    lineHeight: 22,
    color: palette.text.primary,
  },
  heading: {
    ...typography.h4,
    // Leaves the right side of the background pattern visible.
    maxWidth: '78%',
    lineHeight: 30,
    color: palette.text.primary,
  },
  groupLink: { ...texts.body, paddingLeft: 16 },
  plusMinus: { ...texts.heading, width: 18, textAlign: 'center', fontSize: 22 },
}));
