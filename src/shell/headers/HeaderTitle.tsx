import { Text } from 'react-native';
import { createStyles } from '@/ui/theme';

export function HeaderTitle({ children, testID = 'header_title' }: { children: string; testID?: string }) {
  return (
    <Text testID={testID} style={styles.title} numberOfLines={1} accessibilityRole="header">
      {children}
    </Text>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  title: {
    flexShrink: 1,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 18,
    lineHeight: 24,
    textTransform: 'capitalize',
    color: palette.text.primary ?? '#000000',
  },
}));
