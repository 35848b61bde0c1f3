import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { brandTint } from '@/ui/theme/brand';
import { Icon, type IconName } from '@/ui/views/Icon';

interface Props {
  icon: IconName;
  label: string;
  onPress: () => void;
  busy?: boolean;
  testID: string;
}

export const RowIcon = ({ name }: { name: IconName }) => (
  <View style={styles.disc}>
    <Icon name={name} size={22} color={theme.palette.text.primary} />
  </View>
);

export const OptionRow = ({ icon, label, onPress, busy = false, testID }: Props) => (
  <Pressable
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    onPress={onPress}
    accessibilityRole="button"
    aria-busy={busy}
    testID={testID}
  >
    <RowIcon name={icon} />
    <Text style={styles.label}>{label}</Text>
    {busy ? (
      <ActivityIndicator color={theme.palette.text.primary} aria-hidden />
    ) : (
      <Icon name="chevron" size={20} color={theme.palette.text.link} />
    )}
  </Pressable>
);

const styles = createStyles(({ palette, typography }) => ({
  row: {
    minHeight: 64,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    borderTopWidth: 1,
    borderTopColor: palette.common.dividerline,
  },
  disc: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: brandTint,
  },
  pressed: { opacity: 0.7 },
  label: { flex: 1, fontFamily: typography.fontFamilyMedium, fontSize: 15, color: palette.text.primary },
}));
