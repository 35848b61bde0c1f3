import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { IconButton } from '@/ui/views/IconButton';

interface Props {
  term: string;
  onPress: () => void;
  /** Copies the term to the search field, where the shopper can edit it. */
  onEdit: () => void;
  /** Shown to the left of the term. */
  children?: ReactNode;
  testID: string;
  editTestID: string;
  editIconTestID: string;
}

export const SearchTermRow = ({
  term,
  onPress,
  onEdit,
  children,
  testID,
  editTestID,
  editIconTestID,
}: Props) => (
  <View testID={`${testID}_container`} style={styles.row}>
    {children && <View style={styles.before}>{children}</View>}
    <Pressable
      testID={testID}
      style={({ pressed }) => [styles.term, pressed && styles.pressed]}
      onPress={onPress}
      accessibilityRole="link"
    >
      <Text testID={`${testID}_text`} style={styles.text} numberOfLines={1}>
        {term}
      </Text>
    </Pressable>
    <View style={styles.after}>
      <IconButton
        testID={editTestID}
        iconTestID={editIconTestID}
        icon="fill"
        label={`Edit ${term}`}
        color={theme.palette.text.link}
        onPress={onEdit}
      />
    </View>
  </View>
);

const styles = createStyles(({ palette, typography }) => ({
  row: {
    marginHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    borderBottomWidth: 1,
    borderBottomColor: palette.common.dividerline,
  },
  // The icon buttons have a padding. The negative margins align their icons with the texts above all the same.
  before: { marginLeft: -8 },
  after: { marginRight: -8 },
  term: { flex: 1, minHeight: 48, justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  text: { fontFamily: typography.fontFamily, fontSize: 15, color: palette.text.primary },
}));
