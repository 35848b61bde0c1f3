import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { TextLink } from '@/ui/views/TextLink';

interface Props {
  title: string;
  onClear?: () => void;
  children: ReactNode;
}

export const SearchSection = ({ title, onClear, children }: Props) => (
  <View style={styles.section}>
    <View style={styles.heading}>
      <Text style={styles.title} accessibilityRole="header">
        {title}
      </Text>
      {onClear && <TextLink label="Clear all" onPress={onClear} testID="recent_search_clear_all_button" />}
    </View>
    {children}
  </View>
);

const styles = createStyles(({ palette, typography }) => ({
  section: { paddingTop: 24 },
  heading: {
    paddingHorizontal: 16,
    paddingBottom: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  title: { fontFamily: typography.fontFamilySemibold, fontSize: 16, color: palette.text.primary },
}));
