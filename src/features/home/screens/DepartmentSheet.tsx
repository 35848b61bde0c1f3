/** Sheet with the names and images of departments or categories. */
import type { ReactNode } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { navigate } from '@/services/navigation/navigation';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { createStyles } from '@/ui/theme';
import { Sheet, SheetHeader } from '@/ui/views/BottomSheet';
import { IconButton } from '@/ui/views/IconButton';
import { Overlay } from '@/ui/views/Overlay';
import { Skeleton } from '@/ui/views/Skeleton';
import { type DepartmentLink, getDepartmentsDataResponse, hideDepartmentSheets } from '../state/departments';

export const getLoadingErrorMessage = (listName: 'departments' | 'categories') =>
  `Oops! Something went wrong while loading ${listName}. Please try again later.`;

/** Returns a function that closes the sheet and opens the page of a department. */
export function useOpenDepartment() {
  const dispatch = useDispatch();
  return ({ url }: DepartmentLink) => {
    dispatch(hideDepartmentSheets());
    if (url) navigate(url);
  };
}

interface Props {
  heading: string;
  entries: readonly DepartmentLink[];
  /** Title of the list. The heading above it stays the same for all lists. */
  title?: string;
  /** Shown if there are no entries. */
  emptyText: string;
  /** `position` is the entry's position in the list, starting at 1. */
  onSelect: (entry: DepartmentLink, position: number) => void;
  /** Called if the shopper taps the close button or outside the sheet, but not if they press the Back button. */
  onDismiss?: () => void;
  /** Called when the shopper taps the back arrow. If it's missing, there is no back arrow. */
  onBack?: () => void;
  /** Appears between the heading and the list. */
  children?: ReactNode;
}

export function DepartmentSheet(props: Props) {
  const { heading, entries, title, emptyText, onSelect, onDismiss, onBack, children } = props;
  const dispatch = useDispatch();
  const { fetching } = useSelector(getDepartmentsDataResponse);
  const hide = () => dispatch(hideDepartmentSheets());
  const dismiss = () => {
    onDismiss?.();
    hide();
  };

  const renderList = () => {
    if (fetching) return <Skeleton width="100%" height={300} />;
    if (entries.length === 0) return <Text style={styles.message}>{emptyText}</Text>;
    return (
      <>
        {title && <Text style={styles.title}>{title}</Text>}
        <View style={styles.tiles}>
          {entries.map((entry, index) => (
            <Pressable
              key={index}
              style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
              accessibilityRole="button"
              accessibilityLabel={entry.title}
              onPress={() => onSelect(entry, index + 1)}
            >
              <AutoSizeImage uri={entry.image} style={styles.picture} />
              <Text style={styles.name} numberOfLines={2}>
                {entry.title}
              </Text>
            </Pressable>
          ))}
        </View>
      </>
    );
  };

  return (
    <Overlay label={heading} onClose={hide}>
      <Pressable style={styles.beside} onPress={dismiss} accessible={false} tabIndex={-1} />
      <Sheet style={styles.sheet}>
        <SheetHeader
          heading={heading}
          headingStyle={styles.heading}
          backButton={
            onBack ? (
              <IconButton icon="back" label="Back" onPress={onBack} />
            ) : (
              <View style={styles.backPlaceholder} />
            )
          }
          closeButton={<IconButton icon="close" label="Close" onPress={dismiss} />}
        />
        {children}
        <View style={styles.divider} />
        {/* The key changes with the title, so that each list starts at its top. */}
        <ScrollView key={title} contentContainerStyle={styles.list}>
          {renderList()}
        </ScrollView>
      </Sheet>
    </Overlay>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  beside: { flex: 1 },
  sheet: { minHeight: 300, maxHeight: 550, flexShrink: 1 },
  backPlaceholder: { width: 40 },
  heading: { alignSelf: 'stretch', textAlign: 'center' },
  divider: { height: 1, backgroundColor: palette.common.offWhite },
  list: { paddingHorizontal: 24, paddingVertical: 16 },
  title: {
    marginBottom: 16,
    ...texts.strong,
  },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -12, rowGap: 24 },
  tile: { width: '33.33%', paddingHorizontal: 12, gap: 8 },
  pressed: { opacity: 0.7 },
  picture: { width: '100%', aspectRatio: 1, borderRadius: 12 },
  name: {
    fontFamily: typography.fontFamilyMedium,
    fontSize: 13,
    lineHeight: 18,
    textAlign: 'center',
    color: palette.text.primary,
  },
  message: {
    paddingVertical: 48,
    ...texts.secondary,
    textAlign: 'center',
  },
}));
