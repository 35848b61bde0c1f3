import { createStyles } from '@/ui/theme';
import { Capitalised } from '@/ui/views/Capitalised';

export function HeaderTitle({ children, testID = 'header_title' }: { children: string; testID?: string }) {
  return (
    <Capitalised testID={testID} style={styles.title} numberOfLines={1} accessibilityRole="header">
      {children}
    </Capitalised>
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
