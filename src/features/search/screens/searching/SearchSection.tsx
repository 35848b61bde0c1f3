import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { TextButton } from '@/ui/views/TextButton';

interface Props {
  title: string;
  onClear?: () => void;
  testID?: string;
  headingTestID?: string;
  titleTestID?: string;
  children: ReactNode;
}

export const SearchSection = ({ title, onClear, children, ...ids }: Props) => (
  <View testID={ids.testID} style={styles.section}>
    <View testID={ids.headingTestID} style={styles.heading}>
      <Text testID={ids.titleTestID} style={styles.title} accessibilityRole="header">
        {title}
      </Text>
      {onClear && (
        <TextButton
          testID="recent_search_clear_all_button"
          labelTestID="recent_search_clear_all_text"
          label="Clear all"
          onPress={onClear}
        />
      )}
    </View>
    {children}
  </View>
);

const styles = createStyles(({ texts }) => ({
  section: { paddingTop: 24 },
  heading: {
    paddingHorizontal: 16,
    paddingBottom: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  title: texts.title,
}));
