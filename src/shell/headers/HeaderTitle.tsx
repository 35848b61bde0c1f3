import { createStyles } from '@/ui/theme';
import { COMPACT_FONT_SCALE } from '@/ui/theme/fontScale';
import { CapitalisedText } from '@/ui/views/CapitalisedText';

export function HeaderTitle({ children, testID = 'header_title' }: { children: string; testID?: string }) {
  return (
    <CapitalisedText
      testID={testID}
      style={styles.title}
      numberOfLines={1}
      accessibilityRole="header"
      maxFontSizeMultiplier={COMPACT_FONT_SCALE}
    >
      {children}
    </CapitalisedText>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  title: {
    flexShrink: 1,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 18,
    lineHeight: 24,
    color: palette.text.primary ?? '#000000',
  },
}));
