import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '@/ui/theme';
import { IconButton } from '@/ui/views/IconButton';
import { TextLink } from '@/ui/views/TextLink';

interface Props {
  title: string;
  /** "close" leaves the dialog, "back" the page in it. */
  icon: 'close' | 'back';
  onLeave: () => void;
  clearLabel?: string;
  onClear?: () => void;
}

export function DialogHeader({ title, icon, onLeave, clearLabel, onClear }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.row, { marginTop: top }]}>
      <View style={styles.side}>
        <IconButton
          icon={icon}
          label={icon === 'back' ? 'Back' : 'Close'}
          onPress={onLeave}
          testID="filter_cross_icon_click"
        />
      </View>
      <Text style={styles.title} numberOfLines={1} accessibilityRole="header" testID="filter_title_text">
        {title}
      </Text>
      <View style={[styles.side, styles.end]}>
        {clearLabel && onClear && (
          <TextLink label={clearLabel} onPress={onClear} testID="filter_by_clearAll_click" />
        )}
      </View>
    </View>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  row: {
    height: 56,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: palette.common.dividerline,
  },
  side: { width: 80, flexDirection: 'row' },
  end: { justifyContent: 'flex-end', paddingRight: 8 },
  title: {
    flex: 1,
    textAlign: 'center',
    fontFamily: typography.fontFamilySemibold,
    fontSize: 17,
    color: palette.text.primary,
  },
}));
