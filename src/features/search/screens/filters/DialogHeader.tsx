import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '@/ui/theme';
import { COMPACT_FONT_SCALE, ControlFontScaleContext } from '@/ui/theme/fontScale';
import { CompactText } from '@/ui/views/CompactText';
import { IconButton } from '@/ui/views/IconButton';
import { TextButton } from '@/ui/views/TextButton';

interface Props {
  /** Test ids of the header's parts. */
  ids: { row?: string; leave: string; leaveIcon?: string; title: string; clear?: string; clearText?: string };
  title: string;
  /** "close" if `onLeave` closes the dialog, "back" if it returns to the dialog's previous page. */
  icon: 'close' | 'back';
  onLeave: () => void;
  clearLabel?: string;
  onClear?: () => void;
}

export function DialogHeader({ ids, title, icon, onLeave, clearLabel, onClear }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <View testID={ids.row} style={[styles.row, { marginTop: top }]}>
      <View style={styles.side}>
        <IconButton
          icon={icon}
          label={icon === 'back' ? 'Back' : 'Close'}
          onPress={onLeave}
          testID={ids.leave}
          iconTestID={ids.leaveIcon}
        />
      </View>
      <CompactText style={styles.title} numberOfLines={1} accessibilityRole="header" testID={ids.title}>
        {title}
      </CompactText>
      <View style={[styles.side, styles.end]}>
        {clearLabel && onClear && (
          <ControlFontScaleContext value={COMPACT_FONT_SCALE}>
            <TextButton label={clearLabel} onPress={onClear} testID={ids.clear} labelTestID={ids.clearText} />
          </ControlFontScaleContext>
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
