import { Pressable, Text, View } from 'react-native';
import { createStyles, theme } from '@/ui/theme';
import { Icon } from '@/ui/views/Icon';

/** At most five pages, with the current one in their middle as far as there are others beside it. */
export function getVisiblePages(current: number, total: number) {
  const first = Math.max(0, Math.min(current - 2, total - 5));
  return Array.from({ length: Math.min(5, total) }, (_, at) => first + at);
}

interface Props {
  /** Counts from 0. */
  currentPage: number;
  totalPages: number;
  handlePageChange: (page: number) => void;
}

export function Pagination({ currentPage, totalPages, handlePageChange }: Props) {
  if (totalPages <= 1) return null;
  const arrow = (label: string, page: number, testID: string, iconTestID: string) => {
    const disabled = page < 0 || page >= totalPages;
    return (
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={label}
        disabled={disabled}
        onPress={() => handlePageChange(page)}
        style={({ pressed }) => [styles.reach, pressed && styles.pressed]}
      >
        <View
          style={[styles.box, page < currentPage && styles.turned, disabled && styles.disabled]}
          testID={iconTestID}
        >
          <Icon name="chevron" size={18} color={theme.palette.text.primary} />
        </View>
      </Pressable>
    );
  };
  return (
    <View testID="fav_pagination_container" style={styles.row}>
      {arrow(
        'Previous page',
        currentPage - 1,
        'fav_pagination_next_page',
        'fav_pagination_next_page_arrow_img',
      )}
      {getVisiblePages(currentPage, totalPages).map((page) => {
        const isCurrent = page === currentPage;
        return (
          <Pressable
            key={page}
            testID="fav_pagination_active_page"
            accessibilityRole="button"
            accessibilityLabel={`Page ${page + 1} of ${totalPages}`}
            accessibilityState={{ selected: isCurrent }}
            aria-current={isCurrent ? 'page' : undefined}
            onPress={() => handlePageChange(page)}
            style={({ pressed }) => [styles.reach, pressed && styles.pressed]}
          >
            <View style={[styles.box, isCurrent && styles.current]}>
              <Text testID="fav_pagination_page_no" style={isCurrent ? styles.currentNumber : styles.number}>
                {page + 1}
              </Text>
            </View>
          </Pressable>
        );
      })}
      {arrow('Next page', currentPage + 1, 'fav_pagination_next_pg_no', 'fav_pagination_arrow')}
    </View>
  );
}

const styles = createStyles(({ palette, texts }) => ({
  row: { flexDirection: 'row', justifyContent: 'center', paddingVertical: 16 },
  reach: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  box: {
    minWidth: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: palette.divider,
  },
  turned: { transform: [{ rotate: '180deg' }] },
  disabled: { opacity: 0.5, backgroundColor: palette.background.grey1 },
  current: { borderWidth: 2, borderColor: palette.primary.main },
  number: texts.body,
  currentNumber: texts.strong,
}));
