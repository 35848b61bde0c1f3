/** A sheet of departments or categories, each with its picture. */
import type { ReactNode } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { navigate } from '@/services/navigation/navigation';
import { AutoSizeImage } from '@/ui/images/AutoSizeImage';
import { createStyles } from '@/ui/theme';
import { Sheet, SheetHead } from '@/ui/views/BottomSheet';
import { IconButton } from '@/ui/views/IconButton';
import { Overlay } from '@/ui/views/Overlay';
import { Skeleton } from '@/ui/views/Skeleton';
import { getDepartmentsDataResponse, hideDepartmentModel, type TreeEntry } from '../state/departments';

export const getLoadingErrorMessage = (what: 'departments' | 'categories') =>
  `Oops! Something went wrong while loading ${what}. Please try again later.`;

/** Closes the sheet in favour of the page that was chosen in it. */
export function useOpenDepartment() {
  const dispatch = useDispatch();
  return ({ url }: TreeEntry) => {
    dispatch(hideDepartmentModel());
    if (url) navigate(url);
  };
}

interface Props {
  heading: string;
  entries: readonly TreeEntry[];
  /** Above the entries. */
  title?: string;
  /** In place of an empty list. */
  emptyText: string;
  onPress: (entry: TreeEntry, position: number) => void;
  /** Hears of the cross and of a tap beside the sheet, but not of the back button. */
  onDismiss?: () => void;
  /** To the step before. */
  onReturn?: () => void;
  /** Between the heading and the list. */
  children?: ReactNode;
}

export function DepartmentSheet({ heading, entries, title, emptyText, children, ...on }: Props) {
  const dispatch = useDispatch();
  const { fetching } = useSelector(getDepartmentsDataResponse);
  const hide = () => dispatch(hideDepartmentModel());
  const dismiss = () => {
    on.onDismiss?.();
    hide();
  };

  const list = () => {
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
              onPress={() => on.onPress(entry, index + 1)}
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
        <SheetHead
          heading={heading}
          headingStyle={styles.heading}
          back={
            on.onReturn ? (
              <IconButton icon="back" label="Back" onPress={on.onReturn} />
            ) : (
              <View style={styles.noReturn} />
            )
          }
          exit={<IconButton icon="close" label="Close" onPress={dismiss} />}
        />
        {children}
        <View style={styles.divider} />
        {/* Another list begins at its top. */}
        <ScrollView key={title} contentContainerStyle={styles.list}>
          {list()}
        </ScrollView>
      </Sheet>
    </Overlay>
  );
}

const styles = createStyles(({ palette, typography, texts }) => ({
  beside: { flex: 1 },
  sheet: { minHeight: 300, maxHeight: 550, flexShrink: 1 },
  noReturn: { width: 40 },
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
    ...texts.quiet,
    textAlign: 'center',
  },
}));
