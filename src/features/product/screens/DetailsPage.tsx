import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { createStyles } from '@/ui/theme';
import { FullScreenDialog } from '@/ui/views/FullScreenDialog';
import { IconButton } from '@/ui/views/IconButton';

interface Props {
  title: string;
  onClose: () => void;
  children: ReactNode;
  testID?: string;
  titleTestID?: string;
  closeTestID?: string;
  closeIconTestID?: string;
}

/** Full-screen dialog above the product page, for details that are too long for the page itself. */
export function DetailsPage({ title, onClose, children, testID, titleTestID, ...closeTestIDs }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <FullScreenDialog label={title} onClose={onClose}>
      <View testID={testID} style={[styles.page, { paddingTop: top }]}>
        <View style={styles.header}>
          <IconButton
            icon="close"
            label="Close"
            onPress={onClose}
            testID={closeTestIDs.closeTestID}
            iconTestID={closeTestIDs.closeIconTestID}
          />
          <Text testID={titleTestID} style={styles.title} accessibilityRole="header" numberOfLines={1}>
            {title}
          </Text>
        </View>
        {children}
      </View>
    </FullScreenDialog>
  );
}

const styles = createStyles(({ palette, typography }) => ({
  page: { flex: 1 },
  header: {
    minHeight: 56,
    paddingHorizontal: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderBottomWidth: 1,
    borderBottomColor: palette.divider,
  },
  title: {
    flex: 1,
    fontFamily: typography.fontFamilySemibold,
    fontSize: 18,
    color: palette.text.primary,
  },
}));
