import { Pressable, type PressableProps } from 'react-native';
import { createStyles } from '@/ui/theme';

export const DialogRow = (props: Omit<PressableProps, 'style'>) => (
  <Pressable style={({ pressed }) => [styles.row, pressed && styles.pressed]} {...props} />
);

const styles = createStyles(({ palette }) => ({
  row: {
    minHeight: 52,
    marginHorizontal: 16,
    paddingVertical: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    borderBottomWidth: 1,
    borderBottomColor: palette.common.dividerline,
  },
  pressed: { opacity: 0.7 },
}));
