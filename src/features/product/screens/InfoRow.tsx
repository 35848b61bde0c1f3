import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';

interface Props {
  title: string;
  onPress: () => void;
  /** Short content after the title, for example stars and the number of reviews. */
  children?: ReactNode;
  testID?: string;
  titleTestID?: string;
  arrowTestID?: string;
}

/** Row on the product page that opens a page with more details. */
export const InfoRow = ({ title, onPress, children, testID, titleTestID, arrowTestID }: Props) => (
  <Pressable
    testID={testID}
    accessibilityRole="button"
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    <Text testID={titleTestID} style={styles.title} numberOfLines={1}>
      {title}
    </Text>
    <View style={styles.extra}>{children}</View>
    <Icon name="chevron" size={20} testID={arrowTestID} />
  </Pressable>
);

const styles = createStyles(({ palette, texts }) => ({
  row: {
    minHeight: 56,
    marginHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderBottomWidth: 1,
    borderBottomColor: palette.divider,
  },
  pressed: { opacity: 0.6 },
  title: texts.title,
  extra: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
}));
